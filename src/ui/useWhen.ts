import {useEffect, useEffectEvent} from 'react'

/** Acts once there is a value, and again for every other one, with everything as it is by then. */
export function useWhen<Value>(value: Value, act: (value: NonNullable<Value>) => unknown) {
  const begin = useEffectEvent(act)
  useEffect(() => {
    if (value) begin(value)
  }, [value])
}
