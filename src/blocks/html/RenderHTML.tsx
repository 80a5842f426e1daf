import {onDemand} from '#/ui/onDemand'

/** Draws a piece of HTML as a part of the screen. What can do so is large, and comes with the first piece. */
export const RenderHTML = onDemand(() => import('./HTMLDrawing'))
