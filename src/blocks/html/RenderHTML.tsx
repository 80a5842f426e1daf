import {lazyComponent} from '#/ui/lazyComponent'

/** Renders HTML as a part of the screen. Loaded on demand, since the library is large. */
export const RenderHTML = lazyComponent(() => import('./HTMLRenderer'))
