import {accentColor} from '#/ui/accentColor'
import {palette} from '#/ui/palette'

/** Of links, buttons and what else stands out on the pages of payments. */
export const actionColor = () => accentColor(palette.blue)
