import {type DependencyList, useCallback, useEffect, useRef, useState} from 'react'
import type {Listener, Unsubscribe} from '#/core/listening'
import {logCause, reasonOf} from '#/core/outcomes'
import {Util} from '#/services/Util'
import {useStableCallback} from './useStableCallback'

/** The state of data that a screen needs before it can be rendered. Its frame waits for this. */
export type Wait = {
  isLoading: boolean
  /** Why loading failed. */
  failure?: Error
  /** Loads the data again, and settles when that has ended. Until then, and if that fails, the old value stays. */
  refetch: () => Promise<void>
}

/** The value is undefined until it has loaded. */
export type Reading<Value> = Wait & {value?: Value}

type Answer<Value> = {value?: Value; failure?: Error}

/** Stores the answer to one question. When the question changes, the answer is undefined until the next one arrives. */
function useAnswer<Value>(question: unknown) {
  const [kept, setKept] = useState<{to: unknown; answer?: Answer<Value>}>()
  const answer = kept?.to === question ? kept?.answer : undefined
  const keep = (next?: Answer<Value> | ((now?: Answer<Value>) => Answer<Value>)) =>
    setKept(now => {
      const before = now?.to === question ? now?.answer : undefined
      return {to: question, answer: typeof next === 'function' ? next(before) : next}
    })
  return [answer, keep] as const
}

let toldAt = 0

/** Reads that are reloaded together also fail together: one alert is enough. */
function alertFailure(failure: Error) {
  if (Date.now() - toldAt > 1000) Util.alert("That didn't load", reasonOf(failure))
  toldAt = Date.now()
}

export type ReadResult<Value> = Reading<Value> & {
  /** Like `refetch`, but for reloads that the user didn't ask for: no alert if it fails. */
  refetchSilently: () => Promise<void>
  /** Shows another value, as after a save, or computes it from the current one. The next load replaces it. */
  setValue(value: Value | ((now: Value) => Value)): void
}

/** A one-time read. It reads again when one of its dependencies changes. */
export function useRead<Value>(read: () => Promise<Value>, dependencies: DependencyList): ReadResult<Value> {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the linter checks them where this is called.
  const question = useCallback(() => read(), dependencies)
  const [answer, keep] = useAnswer<Value>(question)
  const newest = useRef(0)

  const ask = useStableCallback(async (isAsked: boolean) => {
    const number = ++newest.current
    if (answer?.failure) keep()
    const next: Answer<Value> = await question().then(
      value => ({value}),
      failure => {
        logCause(failure)
        return {failure}
      },
    )
    if (number !== newest.current) return
    if (!next.failure || !answer || answer.failure) keep(next)
    else if (isAsked) alertFailure(next.failure)
  })
  const refetch = useCallback(() => ask(true), [ask])
  const refetchSilently = useCallback(() => ask(false), [ask])
  const setValue = useStableCallback((value: Value | ((now: Value) => Value)) => {
    newest.current++
    keep(now => ({value: value instanceof Function ? value(now?.value as Value) : value}))
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: each question is asked.
  useEffect(() => {
    void refetchSilently()
    return () => void newest.current++
  }, [question])

  return {...answer, isLoading: !answer, refetch, refetchSilently, setValue}
}

/** Live data. Pass `setValue` to a `subscribeTo…` operation as it is: it also reports a refused read. */
export function useLive<Value>(
  subscribe: (show: Listener<unknown>) => Unsubscribe<Value> | undefined,
  dependencies: DependencyList,
): Reading<Value> {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the linter checks them where this is called.
  const question = useCallback((show: Listener<unknown>) => subscribe(show), dependencies)
  const [answer, keep] = useAnswer<Value>(question)
  const [round, setRound] = useState(0)

  // biome-ignore lint/correctness/useExhaustiveDependencies: each question and each round listens anew.
  useEffect(() => {
    const show = (value: unknown) => keep({value: value as Value})
    const refused = (failure: Error) => {
      logCause(failure)
      keep({failure})
    }
    return question(Object.assign(show, {refused}))
  }, [question, round])

  const refetch = useStableCallback(async () => {
    if (!answer?.failure) return
    keep()
    setRound(round + 1)
  })
  return {...answer, isLoading: !answer, refetch}
}

/** Combines several reads into one. */
export const allOf = (waits: Wait[]): Wait => ({
  isLoading: waits.some(({isLoading}) => isLoading),
  failure: waits.find(({failure}) => failure)?.failure,
  refetch: async () => void (await Promise.all(waits.map(wait => wait.refetch()))),
})
