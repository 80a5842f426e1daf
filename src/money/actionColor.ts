import {accentColor} from '#/ui/accentColor'

/** Of links, buttons and what else stands out on the pages of payments. */
export const actionColor = () => accentColor('#4299E1')
