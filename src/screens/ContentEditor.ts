import {lazyComponent} from '#/ui/lazyComponent'

/** The editor for the blocks of a screen. It is loaded on demand, because few users edit screens. */
export const ContentEditor = lazyComponent(() => import('#/blocks/editing/ContentEditor'))
