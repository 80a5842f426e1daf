import {accentColorOnWhite} from '#/ui/appColors'

/** The app's colour, or a default, for links and buttons on the screens of the connected school. */
export const partnerAccent = () => accentColorOnWhite('#337b91')
