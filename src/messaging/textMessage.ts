import {Rex} from '#/services/Rex'

/** Wraps the text for text messages and automated calls, whose recipients may not have the app. */
export const asTextMessage = (text: string) =>
  `From ${Rex.getConfig()?.names?.nickname ?? ''}:\n${text}\n\n(Automated, don't reply)`
