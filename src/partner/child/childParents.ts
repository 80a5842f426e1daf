import {RefusedError} from '#/core/outcomes'
import type {PartnerUser} from '#/core/partnerRecords'
import {Database} from '#/services/Database'

/** The parents in the order of `ids`. Those whom the school has removed are left out. */
export async function childParents(ids: number[] = []): Promise<PartnerUser[]> {
  const replies = await Promise.all(
    ids.map(id =>
      Database.wfFetchUser(id).catch(error => {
        if (error instanceof RefusedError) return null
        throw error
      }),
    ),
  )
  return replies.flatMap(reply => reply?.data ?? [])
}
