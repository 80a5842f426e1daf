import {useEffect, useState} from 'react'
import {NoResponseError, RefusedError} from '#/core/outcomes'
import type {Child} from '#/core/partnerRecords'
import type {Member} from '#/core/records'
import {useIsForeground} from '#/device/useIsForeground'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {School} from '#/services/School'
import {isSchoolConnected, shouldFetchChildren} from './connectedSchool'

type SchoolResponse = {data?: Child[]; refusal?: string}

const none: Child[] = []

/**
 * The last response of the school, and the app and user that it belongs to. The next screen starts with it, so that its
 * rows don't move while the data is read again.
 */
let cached: {owner: string; response: SchoolResponse} | undefined

/**
 * The member's children at the connected school. They are read again when the app returns to the foreground, and when
 * `isInFront` becomes true. Screens that stay open below others set it to false while they are covered.
 * @param member undefined while the member's record is loading.
 */
export function useOwnChildren(member?: Member | null, isInFront = true) {
  const [owner] = useState(() => `${School.getDatabaseAppID()} ${Firebase.getUserID()}`)
  const [response, setResponse] = useState(cached?.owner === owner ? cached.response : undefined)
  const [hasTried, setHasTried] = useState(false)
  const hasMember = member !== undefined
  const {type, wfIDs: {wfUserID} = {}} = member ?? {}
  const isForeground = useIsForeground()

  useEffect(() => {
    if (!hasMember || !isForeground || !isInFront) return
    let retryTimer: ReturnType<typeof setTimeout> | undefined
    let isCanceled = false
    const showResponse = (newResponse: SchoolResponse) => {
      if (isCanceled) return
      cached = {owner, response: newResponse}
      setResponse(newResponse)
    }
    const load = async () => {
      try {
        const shouldFetch = (await shouldFetchChildren({type, wfIDs: {wfUserID}})) && (await isSchoolConnected())
        showResponse(shouldFetch ? await Database.wfFetchOwnChildren() : {})
      } catch (error) {
        console.log('Error fetching children:', error)
        if (error instanceof RefusedError) showResponse({refusal: error.message})
        // Without a connection, it retries until there is one.
        if (!isCanceled && error instanceof NoResponseError) retryTimer = setTimeout(load, 10_000)
      }
      if (!isCanceled) setHasTried(true)
    }
    void load()
    return () => {
      isCanceled = true
      clearTimeout(retryTimer)
    }
  }, [owner, hasMember, type, wfUserID, isForeground, isInFront])

  const isPending = !hasTried && !response
  return {
    wfChildren: response?.data ?? none,
    /** Always false for members whom the school doesn't know, since most of them have no children there. */
    wfChildrenLoading: Boolean(wfUserID) && isPending,
    /** Why the school refused the request, and what the member can do. */
    wfRefusal: response?.refusal,
    /** Whether the first response is still pending. */
    isPending,
  }
}
