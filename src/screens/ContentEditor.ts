import {lazyComponent} from '#/ui/lazyComponent'

/** Loaded on demand, since few users edit screens. */
export const ContentEditor = lazyComponent(() => import('#/blocks/editing/ContentEditor'))
