import {platform} from '../../builds/settings.ts'
import type {Records} from '../records.ts'
import {truncate} from './inbox.ts'
import {appNamesOf, isStaff, memberOf, nameOf} from './privileges.ts'

/**
 * Matches what `withoutLinks` has to look at:
 * - whole e-mail addresses, such as "nora@example.org", which stay as they are
 * - the colon in "https://example.org"
 * - the dots in "www.example.org", but not those in "J.D. Lee", "7:30 a.m." or "$4.50"
 * - the first dot in "127.0.0.1"
 */
const addressOrLink = /(?<![^\s(<])[\w.+-]+@[\w.-]*\w(?=[.,;!?)>]*(?!\S))|:(?=\/\/)|\.(?=\p{L}{2}|\d+\.\d+\.)/gu

/**
 * Breaks up links by spaces, so that nobody can tap them. Keeps e-mail addresses and everything else. Used for names in
 * messages: otherwise users could send links to strangers by choosing a link as their name.
 */
export const withoutLinks = (text: string) =>
  text.replace(addressOrLink, part => (part.includes('@') ? part : `${part} `))

/**
 * A name for e-mails, push notifications, texts and calls. People choose their names and those of their apps freely, so
 * links are broken up and long names are cut off.
 */
export const safeName = (name: string) => withoutLinks(truncate(String(name), 80))

/** The sender's name as it stands in a message. Staff may write without having a name in the app. */
export function senderName(records: Records, appID: string, uid: string) {
  const member = memberOf(records, appID, uid)
  const isNamed = member?.firstName || member?.lastName
  return isStaff(uid) && !isNamed ? 'App Help' : safeName(nameOf(member))
}

/** Adds "the", unless the name begins with it. */
export const withThe = (name: string) => (/^the /i.test(name) ? name : `the ${name}`)

/** The content of an e-mail about a message: its sender, the app, the text, and a link to the app. */
export const emailBody = (records: Records, appID: string, sender: string, message: string) => ({
  text: `${senderName(records, appID, sender)} wrote in ${withThe(safeName(appNamesOf(records, appID).full || 'Vantilo'))} app:\n\n${message}`,
  link: `${platform.webURL}?app=${appID}`,
})
