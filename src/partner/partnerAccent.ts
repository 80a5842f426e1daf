import {accentColor} from '#/ui/accentColor'

/** The colour of links and buttons on the screens of the connected school. */
export const partnerAccent = () => accentColor('#337b91')
