import {accentColor} from '#/ui/accentColor'

/** The colour of links and buttons on the pages of a connected school. */
export const accent = () => accentColor('#337b91')
