import {Rex} from '#/services/Rex'

/**
 * Adds the name of the app to the text of a text message or an automated call: its recipients may not have the app, and
 * don't know the number.
 */
export const asTextMessage = (text: string) =>
  `From ${Rex.getConfig()?.names?.nickname ?? ''}:\n${text}\n\n(Automated, don't reply)`
