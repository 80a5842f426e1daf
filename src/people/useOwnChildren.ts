import {useEffect, useState} from 'react'
import type {Child} from '#/core/partnerRecords'
import type {Member} from '#/core/records'
import {Database} from '#/services/Database'
import {isSchoolConnected} from './connectedSchool'

/** The member's children at a connected school. */
export function useOwnChildren(member?: Member | null) {
  const [children, setChildren] = useState<Child[]>([])
  const [isLoading, setIsLoading] = useState(false)
  const isLinked = Boolean(member?.wfIDs?.wfUserID)

  useEffect(() => {
    if (!isLinked) return
    const load = async () => {
      if (!(await isSchoolConnected())) return
      setIsLoading(true)
      setChildren((await Database.wfFetchOwnChildren()).data ?? [])
    }
    load()
      .catch(error => console.log('Error fetching children:', error))
      .finally(() => setIsLoading(false))
  }, [isLinked])

  return {wfChildren: children, wfChildrenLoading: isLoading}
}
