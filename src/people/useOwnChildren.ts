import {useEffect, useState} from 'react'
import {NoAnswer, Refused} from '#/core/outcomes'
import type {Child} from '#/core/partnerRecords'
import type {Member} from '#/core/records'
import {useInSight} from '#/device/useInSight'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {School} from '#/services/School'
import {isSchoolConnected, mayHaveChildren} from './connectedSchool'

type Answer = {data?: Child[]; refusal?: string}

const none: Child[] = []

/** What the school said last. The next screen begins with it, so that no row is pushed away as it is asked anew. */
let last: {whose: string; answer: Answer} | undefined

/**
 * The member's children at a connected school, read anew whenever somebody takes up the phone. `isInFront`: the same where
 * their screen stays open below others, and somebody comes back to it.
 * @param member undefined until their record is here: nothing is known of their children before.
 */
export function useOwnChildren(member?: Member | null, isInFront = true) {
  const [whose] = useState(() => `${School.getDatabaseAppID()} ${Firebase.getUserID()}`)
  const [answer, setAnswer] = useState(last?.whose === whose ? last.answer : undefined)
  const [isAsked, setIsAsked] = useState(false)
  const isKnown = member !== undefined
  const {type, wfIDs: {wfUserID} = {}} = member ?? {}
  const isInSight = useInSight()

  useEffect(() => {
    if (!isKnown || !isInSight || !isInFront) return
    let next: ReturnType<typeof setTimeout> | undefined
    let isOver = false
    const take = (answered: Answer) => {
      if (isOver) return
      last = {whose, answer: answered}
      setAnswer(answered)
    }
    const load = async () => {
      try {
        const isExpected = (await mayHaveChildren({type, wfIDs: {wfUserID}})) && (await isSchoolConnected())
        take(isExpected ? await Database.wfFetchOwnChildren() : {})
      } catch (error) {
        console.log('Error fetching children:', error)
        if (error instanceof Refused) take({refusal: error.message})
        // Without a connection, tries again until there is one.
        if (!isOver && error instanceof NoAnswer) next = setTimeout(load, 10_000)
      }
      if (!isOver) setIsAsked(true)
    }
    void load()
    return () => {
      isOver = true
      clearTimeout(next)
    }
  }, [whose, isKnown, type, wfUserID, isInSight, isInFront])

  const isAwaited = !isAsked && !answer
  return {
    wfChildren: answer?.data ?? none,
    wfChildrenLoading: Boolean(wfUserID) && isAwaited,
    /** Why the school tells nothing, and what helps. */
    wfRefusal: answer?.refusal,
    /** Whether any of this may still come. */
    isAwaited,
  }
}
