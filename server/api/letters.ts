import {platform} from '../../builds/settings.ts'
import type {Records} from './contract.ts'
import {truncate} from './inbox.ts'
import {namesOf, senderOf} from './rights.ts'

/** Some names begin with the article. */
export const withThe = (name: string) => (/^the /i.test(name) ? name : `the ${name}`)

/** A message as it comes by mail: who wrote it, in which app, and the way there. */
export const letterIn = (records: Records, appID: string, sender: string, message: string) => ({
  text: `${senderOf(records, appID, sender)} wrote in ${withThe(namesOf(records, appID).full || 'Vantilo')} app:\n\n${message}`,
  link: `${platform.webURL}?app=${appID}`,
})

/** A name in a mail that its reader may not have asked for: no part of it becomes a link. */
export const withoutLinks = (name: string) => truncate(name.replace(/[.:/@](?=\S)/g, '$& '), 60)
