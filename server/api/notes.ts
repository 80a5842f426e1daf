import type {Member} from '#/core/records'
import type {Records} from './contract.ts'
import type {Changes} from './inbox.ts'
import {read} from './rights.ts'

/** What admins tell each other about a member. It stands apart from the member's record, which is for its person. */
export const noteAt = (appID: string, uid: string) => `/memberNotes/${appID}/${uid}`

/** Older apps kept them in the records. */
export function moveOlderNotes(records: Records) {
  const changes: Changes = {}
  for (const appID of Object.keys(records.get('/appsMetadata') ?? {})) {
    const members = read<Record<string, Member>>(records, `/apps/${appID}/users`) ?? {}
    for (const [uid, {internalAdminNote}] of Object.entries(members)) {
      if (!internalAdminNote) continue
      changes[noteAt(appID, uid)] = internalAdminNote
      changes[`/apps/${appID}/users/${uid}/internalAdminNote`] = null
    }
  }
  if (Object.keys(changes).length > 0) records.update(changes)
}
