import {platform} from '../../builds/settings.ts'
import {isMap, maybeTextIn} from './body.ts'
import type {Json} from './contract.ts'
import {memberOf, namesOf, type Signed} from './rights.ts'

/** The letter that a member asks for, in the help contact's own words and to this member alone. */
export function welcomeLetter({records, caller, appID}: Signed, request: {[field: string]: Json}) {
  const title = maybeTextIn({body: request}, 'title') ?? ''
  const letter = platform.creatorLetters.find(each => each.title === title)
  const {audience} = request
  const isToOneself = isMap(audience) && Array.isArray(audience.users) && audience.users.join() === caller.uid
  if (!letter || !isToOneself) return null

  return {
    databaseAppID: appID,
    appIsWithinVantilo: request.appIsWithinVantilo === true,
    title,
    body: letter.body(
      memberOf(records, appID, caller.uid)?.firstName || 'there',
      namesOf(records, appID).full || 'your organization',
    ),
    chatEnabled: letter.chatEnabled,
    ...(letter.leadsToTutorials && {url: platform.tutorialsURL}),
    audience: {users: [caller.uid]},
  }
}
