import {appColorOnWhite} from '#/ui/appColors'
import {palette} from '#/ui/palette'

/** Color of links, buttons and highlights on payment screens. */
export const actionColor = () => appColorOnWhite(palette.blue)
