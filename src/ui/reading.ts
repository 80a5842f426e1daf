import {type DependencyList, useCallback, useEffect, useRef, useState} from 'react'
import type {Listener, LiveSubscription} from '#/core/listening'
import {logUnexpectedError, reasonOf} from '#/core/outcomes'
import {Util} from '#/services/Util'
import {useStableCallback} from './useStableCallback'

/** The loading state of data. `ScreenContainer` renders its body once everything in its prop `wait` has loaded. */
export type Wait = {
  isLoading: boolean
  /** Why loading failed. */
  failure?: Error
  /**
   * Loads the data again, and never rejects. The old value stays until a new one has arrived. If loading fails, it
   * stays, too. Live data is always up to date, so it is loaded again only after a failure.
   */
  refetch: () => Promise<void>
}

/** The value is undefined until it has loaded. */
export type Reading<Value> = Wait & {value?: Value}

type Result<Value> = {value?: Value; failure?: Error}

/**
 * State for the result of `source`, which is a read or a subscription. When `source` changes, the result is undefined
 * until the next one arrives.
 */
function useResultOf<Value>(source: unknown) {
  const [stored, setStored] = useState<{source: unknown; result?: Result<Value>}>()
  const result = stored?.source === source ? stored?.result : undefined
  const setResult = (next?: Result<Value> | ((current?: Result<Value>) => Result<Value>)) =>
    setStored(current => {
      const previous = current?.source === source ? current?.result : undefined
      return {source, result: typeof next === 'function' ? next(previous) : next}
    })
  return [result, setResult] as const
}

let lastAlertAt = 0

/** Shows one alert for several reads that were reloaded together and failed together. */
function alertFailure(failure: Error) {
  if (Date.now() - lastAlertAt > 1000) Util.alert("That didn't load", reasonOf(failure))
  lastAlertAt = Date.now()
}

export type ReadResult<Value> = Reading<Value> & {
  /** Like `refetch`, but shows no alert if it fails. For reloads that the user didn't request. */
  refetchSilently: () => Promise<void>
  /**
   * Replaces the value, for example after a save, or computes it from the current one. The next load replaces it again.
   */
  setValue(value: Value | ((current: Value) => Value)): void
}

/** A one-time read. It reads again when one of its dependencies changes. */
export function useRead<Value>(read: () => Promise<Value>, dependencies: DependencyList): ReadResult<Value> {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the linter checks them where this is called.
  const currentRead = useCallback(() => read(), dependencies)
  const [result, setResult] = useResultOf<Value>(currentRead)
  const latestNumber = useRef(0)

  const load = useStableCallback(async (isRequested: boolean) => {
    const number = ++latestNumber.current
    if (result?.failure) setResult()
    const newResult: Result<Value> = await currentRead().then(
      value => ({value}),
      failure => {
        logUnexpectedError(failure)
        return {failure}
      },
    )
    if (number !== latestNumber.current) return
    if (!newResult.failure || !result || result.failure) setResult(newResult)
    else if (isRequested) alertFailure(newResult.failure)
  })
  const refetch = useCallback(() => load(true), [load])
  const refetchSilently = useCallback(() => load(false), [load])
  const setValue = useStableCallback((value: Value | ((current: Value) => Value)) => {
    // Ignores the result of a read that is still running, since it may lack this change.
    latestNumber.current++
    setResult(current => ({value: value instanceof Function ? value(current?.value as Value) : value}))
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new `currentRead` loads again.
  useEffect(() => {
    void refetchSilently()
    return () => void latestNumber.current++
  }, [currentRead])

  return {...result, isLoading: !result, refetch, refetchSilently, setValue}
}

/**
 * Live data. `subscribe` must pass its parameter `show` unchanged to a `subscribeTo…` operation. A function that only
 * calls `show` would lack `show.refused`, which reports a failed subscription. TypeScript infers `Value` from what the
 * operation returns.
 */
export function useLive<Value>(
  subscribe: (show: Listener<unknown>) => LiveSubscription<Value> | undefined,
  dependencies: DependencyList,
): Reading<Value> {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the linter checks them where this is called.
  const currentSubscribe = useCallback((show: Listener<unknown>) => subscribe(show), dependencies)
  const [result, setResult] = useResultOf<Value>(currentSubscribe)
  const [attempt, setAttempt] = useState(0)

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new attempt subscribes again.
  useEffect(() => {
    const show = (value: unknown) => setResult({value: value as Value})
    const refused = (failure: Error) => {
      logUnexpectedError(failure)
      setResult({failure})
    }
    return currentSubscribe(Object.assign(show, {refused}))
  }, [currentSubscribe, attempt])

  const refetch = useStableCallback(async () => {
    if (!result?.failure) return
    setResult()
    setAttempt(attempt + 1)
  })
  return {...result, isLoading: !result, refetch}
}

/** Combines several reads into one. */
export const combineReads = (waits: Wait[]): Wait => ({
  isLoading: waits.some(({isLoading}) => isLoading),
  failure: waits.find(({failure}) => failure)?.failure,
  refetch: async () => void (await Promise.all(waits.map(wait => wait.refetch()))),
})
