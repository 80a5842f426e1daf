/** A screen whose code comes with its first visit. */
export {onDemand as load} from '#/ui/onDemand'
