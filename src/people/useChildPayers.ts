import type {ListedMember} from '#/core/records'
import {Database} from '#/services/Database'
import {type ReadResult, useLive} from '#/ui/reading'
import {useWhen} from '#/ui/useWhen'

/**
 * The payer of each child, live. Reads the members again if a payer isn't among them, since that payer may have joined
 * just now.
 */
export function useChildPayers(members: ReadResult<ListedMember[]>) {
  const payers = useLive(show => Database.subscribeToWFChildrenData(show), [])
  const memberIDs = new Set(members.value?.map(({uid}) => uid))
  const newPayerIDs = Object.values(payers.value ?? {}).flatMap(({billingUserID: uid}) =>
    uid && !memberIDs.has(uid) ? uid : [],
  )
  const missingPayers = members.value ? newPayerIDs.join() : ''
  useWhen(missingPayers, () => void members.refetchSilently())
  return payers
}
