import {accentColor} from '#/ui/accentColor'

/** Of what can be tapped on the pages of a connected school. */
export const accent = () => accentColor('#337b91')
