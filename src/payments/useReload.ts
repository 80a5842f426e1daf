import {useMemo, useRef, useState} from 'react'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {useStableCallback} from '#/ui/useStableCallback'
import {listLag} from './listLag'

/** How long others are unlikely to have changed much, in ms. */
const freshFor = 60_000

/**
 * A read that can be repeated, either visibly (`refetch`) or in the background (`refetchSilently`). The old value stays
 * until the new one arrives.
 */
export function useReload<Value>(read: () => Promise<Value>) {
  const askedAt = useRef(0)
  const {refetch, refetchSilently, value, failure, isLoading} = useRead(async () => {
    const now = Date.now()
    const answer = await read()
    askedAt.current = now
    return answer
  }, [read])
  const [isReloading, setIsReloading] = useState(false)
  const running = useRef(0)

  const load = async (ask: () => Promise<void>) => {
    running.current++
    await ask()
    if (--running.current === 0) setIsReloading(false)
  }
  const reload = useStableCallback(() => {
    setIsReloading(true)
    return load(refetch)
  })
  /** Does nothing if the data is still fresh. */
  const refreshOld = useStableCallback(() => {
    const wasSettled = Database.lastChangeAt() + listLag < askedAt.current
    const isFresh = wasSettled && Date.now() - askedAt.current < freshFor
    if (!isFresh && running.current === 0) void load(refetchSilently)
  })
  return useMemo(
    () => ({value, failure, isLoading: isLoading || isReloading, refetch: reload, refetchSilently: refreshOld}),
    [value, failure, isLoading, isReloading, reload, refreshOld],
  )
}
