import {onDemand} from '#/ui/onDemand'

/** Renders HTML as a part of the screen. Loaded on demand, since the library is large. */
export const RenderHTML = onDemand(() => import('./HTMLDrawing'))
