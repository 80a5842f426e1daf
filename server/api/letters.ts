import {platform} from '../../builds/settings.ts'
import type {Records} from '../records.ts'
import {truncate} from './inbox.ts'
import {isStaff, memberOf, nameOf, namesOf} from './rights.ts'

/** A whole e-mail address, or a place where a link would begin or go on. */
const addressOrLink = /(?<![^\s(<])[\w.+-]+@[\w.-]*\w(?=[.,;!?)>]*(?!\S))|:(?=\/\/)|\.(?=\p{L}{2}|\d+\.\d+\.)/gu

/** Breaks up links and keeps everything else, for names in emails that their reader may not have asked for. */
export const withoutLinks = (text: string) =>
  text.replace(addressOrLink, part => (part.includes('@') ? part : `${part} `))

/** A name as it goes out by mail, push, text or call. People write theirs, and those of their apps, in whatever form. */
export const asName = (name: string) => withoutLinks(truncate(String(name), 80))

/** Everybody writes in their own name. Staff need none in the app. */
export function senderOf(records: Records, appID: string, uid: string) {
  const member = memberOf(records, appID, uid)
  const isNamed = member?.firstName || member?.lastName
  return isStaff(uid) && !isNamed ? 'App Help' : asName(nameOf(member))
}

/** Some names begin with the article. */
export const withThe = (name: string) => (/^the /i.test(name) ? name : `the ${name}`)

/** A message as it comes by mail: who wrote it, in which app, and the way there. */
export const letterIn = (records: Records, appID: string, sender: string, message: string) => ({
  text: `${senderOf(records, appID, sender)} wrote in ${withThe(asName(namesOf(records, appID).full || 'Vantilo'))} app:\n\n${message}`,
  link: `${platform.webURL}?app=${appID}`,
})
