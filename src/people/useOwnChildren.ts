import {useEffect, useState} from 'react'
import type {Child} from '#/core/partnerRecords'
import type {Member} from '#/core/records'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'

/** The member's children at a connected school. */
export function useOwnChildren(member: Member | null) {
  const [children, setChildren] = useState<Child[]>([])
  const [isLoading, setIsLoading] = useState(false)

  useEffect(() => {
    if (!member?.wfIDs?.wfUserID) return
    const load = async () => {
      const {status} = await Database.wfCheckIntegrationStatus()
      if (status !== Glob.get('wfIntegrationStatuses').CONNECTED) return
      setIsLoading(true)
      setChildren((await Database.wfFetchOwnChildren()).data ?? [])
    }
    load()
      .catch(() => {})
      .finally(() => setIsLoading(false))
  }, [member])

  return {wfChildren: children, wfChildrenLoading: isLoading}
}
