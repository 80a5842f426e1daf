import {useEffect, useState} from 'react'
import {NoAnswer, Refused} from '#/core/outcomes'
import type {Child} from '#/core/partnerRecords'
import type {Member} from '#/core/records'
import {useInSight} from '#/device/useInSight'
import {Database} from '#/services/Database'
import {isSchoolConnected, mayHaveChildren} from './connectedSchool'

const none: Child[] = []

/**
 * The member's children at a connected school, read anew whenever somebody takes up the phone. `isInFront`: the same where
 * their screen stays open below others, and somebody comes back to it.
 */
export function useOwnChildren(member?: Member | null, isInFront = true) {
  const [reply, setReply] = useState<{data?: Child[]; refusal?: string}>()
  const [isLoading, setIsLoading] = useState(false)
  const {type, wfIDs: {wfUserID} = {}} = member ?? {}
  const isInSight = useInSight()

  useEffect(() => {
    if (!isInSight || !isInFront) return
    let next: ReturnType<typeof setTimeout> | undefined
    let isOver = false
    const load = async () => {
      try {
        const isExpected = (await mayHaveChildren({type, wfIDs: {wfUserID}})) && (await isSchoolConnected())
        if (isOver) return
        if (!isExpected) return setReply(undefined)
        setIsLoading(true)
        const answer = await Database.wfFetchOwnChildren()
        if (!isOver) setReply(answer)
      } catch (error) {
        console.log('Error fetching children:', error)
        if (!isOver && error instanceof Refused) setReply({refusal: error.message})
        // Without a connection, tries again until there is one.
        if (!isOver && error instanceof NoAnswer) next = setTimeout(load, 10_000)
      } finally {
        setIsLoading(false)
      }
    }
    void load()
    return () => {
      isOver = true
      clearTimeout(next)
    }
  }, [type, wfUserID, isInSight, isInFront])

  return {
    wfChildren: reply?.data ?? none,
    wfChildrenLoading: isLoading && !reply,
    /** Why the school tells nothing, and what helps. */
    wfRefusal: reply?.refusal,
  }
}
