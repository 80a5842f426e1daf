import {useEffect, useEffectEvent} from 'react'

/**
 * Runs `act` when `value` becomes truthy, and when it changes to another truthy value. `act` sees the latest props and
 * state.
 */
export function useWhen<Value>(value: Value, act: (value: NonNullable<Value>) => unknown) {
  const run = useEffectEvent(act)
  useEffect(() => {
    if (value) run(value)
  }, [value])
}
