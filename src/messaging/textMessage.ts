import {Rex} from '#/services/Rex'

/**
 * Adds the name of the app to the text of a text message or an automated call, since the recipients don't know the
 * phone number that it comes from.
 */
export const withAppAsSender = (text: string) =>
  `From ${Rex.getConfig()?.names?.nickname ?? ''}:\n${text}\n\n(Automated, don't reply)`
