import {Rex} from '#/services/Rex'

/** What phones without the app get to read or to hear. */
export const asTextMessage = (words: string) =>
  `From ${Rex.getConfig()?.names?.nickname ?? ''}:\n${words}\n\n(Automated, don't reply)`
