import {useEffect, useState} from 'react'
import {NoResponseError, RefusedError} from '#/core/outcomes'
import type {Child} from '#/core/partnerRecords'
import type {Member} from '#/core/records'
import {useIsForeground} from '#/device/useIsForeground'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {School} from '#/services/School'
import {isSchoolConnected, mayHaveChildren} from './connectedSchool'

type Answer = {data?: Child[]; refusal?: string}

const none: Child[] = []

/**
 * The school's last response. The next screen starts with it, so that its rows don't move while the data is read again.
 */
let last: {whose: string; answer: Answer} | undefined

/**
 * The member's children at the connected school. They are read again when the app returns to the foreground, and when
 * `isInFront` becomes true: screens that stay open below others pass false meanwhile.
 * @param member undefined while the member's record is loading.
 */
export function useOwnChildren(member?: Member | null, isInFront = true) {
  const [whose] = useState(() => `${School.getDatabaseAppID()} ${Firebase.getUserID()}`)
  const [answer, setAnswer] = useState(last?.whose === whose ? last.answer : undefined)
  const [isAsked, setIsAsked] = useState(false)
  const isKnown = member !== undefined
  const {type, wfIDs: {wfUserID} = {}} = member ?? {}
  const isForeground = useIsForeground()

  useEffect(() => {
    if (!isKnown || !isForeground || !isInFront) return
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
        if (error instanceof RefusedError) take({refusal: error.message})
        // Without a connection, retries until there is one.
        if (!isOver && error instanceof NoResponseError) next = setTimeout(load, 10_000)
      }
      if (!isOver) setIsAsked(true)
    }
    void load()
    return () => {
      isOver = true
      clearTimeout(next)
    }
  }, [whose, isKnown, type, wfUserID, isForeground, isInFront])

  const isAwaited = !isAsked && !answer
  return {
    wfChildren: answer?.data ?? none,
    wfChildrenLoading: Boolean(wfUserID) && isAwaited,
    /** Why the school refused the request, and what the member can do. */
    wfRefusal: answer?.refusal,
    /** Whether the first response is still pending. */
    isAwaited,
  }
}
