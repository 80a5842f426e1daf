import {useEffect, useEffectEvent} from 'react'

/** Runs `act` once `value` is truthy, and again whenever it changes. `act` sees the latest props and state. */
export function useWhen<Value>(value: Value, act: (value: NonNullable<Value>) => unknown) {
  const run = useEffectEvent(act)
  useEffect(() => {
    if (value) run(value)
  }, [value])
}
