import {useMemo, useRef, useState} from 'react'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {useStableCallback} from '#/ui/useStableCallback'
import {listLag} from './listLag'

/** Age in ms from which the data is refetched, since others may have changed it. */
const maxAge = 60_000

/**
 * Like `useRead`, but without `setValue`, and with two differences:
 * - While `refetch` runs, `isLoading` is true. The old value stays until the new one arrives.
 * - `refetchIfStale` replaces `refetchSilently`. It does nothing if the data is already being refetched.
 */
export function useReadWithRefetchState<Value>(read: () => Promise<Value>) {
  const requestedAt = useRef(0)
  const {refetch, refetchSilently, value, failure, isLoading} = useRead(async () => {
    const now = Date.now()
    const value = await read()
    requestedAt.current = now
    return value
  }, [read])
  const [isReloading, setIsReloading] = useState(false)
  const pendingCount = useRef(0)

  const load = async (request: () => Promise<void>) => {
    pendingCount.current++
    await request()
    if (--pendingCount.current === 0) setIsReloading(false)
  }
  const reload = useStableCallback(() => {
    setIsReloading(true)
    return load(refetch)
  })
  /**
   * Refetches in the background, unless the data is fresh: loaded within the last minute, and after the user's last
   * change had reached the processor's lists.
   */
  const refetchIfStale = useStableCallback(() => {
    const isAfterLastChange = Database.lastChangeAt() + listLag < requestedAt.current
    const isFresh = isAfterLastChange && Date.now() - requestedAt.current < maxAge
    if (!isFresh && pendingCount.current === 0) void load(refetchSilently)
  })
  return useMemo(
    () => ({value, failure, isLoading: isLoading || isReloading, refetch: reload, refetchIfStale}),
    [value, failure, isLoading, isReloading, reload, refetchIfStale],
  )
}
