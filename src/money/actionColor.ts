import {accentColor} from '#/ui/accentColor'
import {palette} from '#/ui/palette'

/** Color of links, buttons and highlights on payment screens. */
export const actionColor = () => accentColor(palette.blue)
