import {accentColorOnWhite} from '#/ui/appColors'

/** The colour of links and buttons on the screens of the connected school. */
export const partnerAccent = () => accentColorOnWhite('#337b91')
