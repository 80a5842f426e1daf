import {type DependencyList, useCallback, useEffect, useRef, useState} from 'react'
import type {Ending, Listener} from '#/core/listening'
import {noteCause, reasonOf} from '#/core/outcomes'
import {Util} from '#/services/Util'
import {useSteady} from './useSteady'

/** Something that a screen needs before it can be shown: its frame waits for it. */
export type Wait = {
  isLoading: boolean
  /** Why there is nothing to show. */
  failure?: Error
  /** Asks anew and settles with the answer. What is shown stays meanwhile, and also when that fails. */
  again: () => Promise<void>
}

/** The value is undefined until it has come. */
export type Reading<Value> = Wait & {value?: Value}

type Answer<Value> = {value?: Value; failure?: Error}

/** Keeps the answer to one question. When the question changes, there is none until the next one arrives. */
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

/** Things that are reloaded together also fail together: one alert is enough. */
function tell(failure: Error) {
  if (Date.now() - toldAt > 1000) Util.alert("That didn't load", reasonOf(failure))
  toldAt = Date.now()
}

export type OneTime<Value> = Reading<Value> & {
  /** Like `again`, but for reloads that nobody asked for: a failure isn't shown. */
  refresh: () => Promise<void>
  /** Shows this in place of the answer, as after a save, or makes it from what is shown. The next answer replaces it. */
  show(value: Value | ((now: Value) => Value)): void
}

/** A one-time read. It names what it depends on, as an effect does, and reads anew when that changes. */
export function useRead<Value>(read: () => Promise<Value>, dependencies: DependencyList): OneTime<Value> {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the linter checks them where this is called.
  const question = useCallback(() => read(), dependencies)
  const [answer, keep] = useAnswer<Value>(question)
  const newest = useRef(0)

  const ask = useSteady(async (isAsked: boolean) => {
    const number = ++newest.current
    if (answer?.failure) keep()
    const next: Answer<Value> = await question().then(
      value => ({value}),
      failure => {
        noteCause(failure)
        return {failure}
      },
    )
    if (number !== newest.current) return
    if (!next.failure || !answer || answer.failure) keep(next)
    else if (isAsked) tell(next.failure)
  })
  const again = useCallback(() => ask(true), [ask])
  const refresh = useCallback(() => ask(false), [ask])
  const show = useSteady((value: Value | ((now: Value) => Value)) => {
    newest.current++
    keep(now => ({value: value instanceof Function ? value(now?.value as Value) : value}))
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: each question is asked.
  useEffect(() => {
    void refresh()
    return () => void newest.current++
  }, [question])

  return {...answer, isLoading: !answer, again, refresh, show}
}

/** Live data. `show` goes to a `subscribeTo…` operation as it is, which tells through it also of a refusal. */
export function useLive<Value>(
  subscribe: (show: Listener<unknown>) => Ending<Value> | undefined,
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
      noteCause(failure)
      keep({failure})
    }
    return question(Object.assign(show, {refused}))
  }, [question, round])

  const again = useSteady(async () => {
    if (!answer?.failure) return
    keep()
    setRound(round + 1)
  })
  return {...answer, isLoading: !answer, again}
}

/** One wait for several things. */
export const allOf = (waits: Wait[]): Wait => ({
  isLoading: waits.some(({isLoading}) => isLoading),
  failure: waits.find(({failure}) => failure)?.failure,
  again: async () => void (await Promise.all(waits.map(wait => wait.again()))),
})
