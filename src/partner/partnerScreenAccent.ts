import {appColorOnWhite} from '#/ui/appColors'

/** The app's colour, or a default, for links and buttons on the screens of the connected school. */
export const partnerScreenAccent = () => appColorOnWhite('#337b91')
