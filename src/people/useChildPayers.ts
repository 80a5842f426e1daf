import type {ListedMember} from '#/core/records'
import {Database} from '#/services/Database'
import {type ReadResult, useLive} from '#/ui/reading'
import {useWhen} from '#/ui/useWhen'

/**
 * The payer of each child, live. A payer who isn't among `members` has joined after these were read, so they are read
 * again.
 */
export function useChildPayers(members: ReadResult<ListedMember[]>) {
  const payers = useLive(show => Database.subscribeToWFChildrenData(show), [])
  const known = new Set(members.value?.map(({uid}) => uid))
  const unknown = Object.values(payers.value ?? {}).flatMap(({billingUserID: uid}) =>
    uid && !known.has(uid) ? uid : [],
  )
  const missing = members.value ? unknown.join() : ''
  useWhen(missing, () => void members.refetchSilently())
  return payers
}
