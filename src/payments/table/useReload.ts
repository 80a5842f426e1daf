import {useCallback, useLayoutEffect, useMemo, useRef, useState} from 'react'
import {useRead} from '#/ui/reading'

/** A read that is repeated in sight: what it is for counts as loading again, while its earlier value stays. */
export function useReload<Value>(read: () => Promise<Value>) {
  const {again, value, failure, isLoading} = useRead(read, [read])
  const [isReloading, setIsReloading] = useState(false)
  const running = useRef(0)
  // Other screens keep `reload` for a while.
  const newest = useRef(again)
  useLayoutEffect(() => {
    newest.current = again
  })

  const load = useCallback(async (isSeen: boolean) => {
    running.current++
    if (isSeen) setIsReloading(true)
    await newest.current()
    if (--running.current === 0) setIsReloading(false)
  }, [])
  const reload = useCallback(() => load(true), [load])
  /** Without a sign of it, and not while it is read anyway. */
  const refresh = useCallback(() => void (running.current || load(false)), [load])
  return useMemo(
    () => ({value, failure, isLoading: isLoading || isReloading, again: reload, refresh}),
    [value, failure, isLoading, isReloading, reload, refresh],
  )
}
