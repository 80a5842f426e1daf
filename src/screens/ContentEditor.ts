import {onDemand} from '#/ui/onDemand'

/** Loaded on demand, since few users edit screens. */
export const ContentEditor = onDemand(() => import('#/blocks/editing/ContentEditor'))
