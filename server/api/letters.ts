import {platform} from '../../builds/settings.ts'
import type {Records} from '../records.ts'
import type {World} from './contract.ts'
import {truncate} from './inbox.ts'
import {isStaff, memberOf, nameOf, namesOf} from './rights.ts'

/** A whole e-mail address, or a place where a link would begin or go on. */
const addressOrLink = /(?<![^\s(<])[\w.+-]+@[\w.-]*\w(?=[.,;!?)>]*(?!\S))|:(?=\/\/)|\.(?=\p{L}{2}|\d+\.\d+\.)/gu

/** Words in a mail that its reader may not have asked for: no part of them becomes a link. All else stays as it is. */
export const withoutLinks = (text: string) =>
  text.replace(addressOrLink, part => (part.includes('@') ? part : `${part} `))

const week = 7 * 24 * 3600_000

/** Anybody can make an app and write to strangers from it. In its first week, these get no links of its people's. */
export const isNewApp = ({records, now}: Pick<World, 'records' | 'now'>, appID: string) =>
  Number(records.get(`/appMakers/${appID}/madeAt`)) > now().getTime() - week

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
