import {onDemand} from '#/ui/onDemand'

/** Few people edit: it comes with the first screen that they change. */
export const ContentEditor = onDemand(() => import('#/blocks/editing/ContentEditor'))
