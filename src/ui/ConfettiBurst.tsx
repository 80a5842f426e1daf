import Cannon from 'react-native-confetti-cannon'
import {useReducedMotion} from 'react-native-reanimated'
import {Glob} from '#/services/Glob'

export type ConfettiBurstProps = {
  count: number
  origin: {x: number; y: number}
  colors: string[]
  /** Milliseconds until the pieces are up. */
  burst: number
  /** Milliseconds until the last one is down and gone. */
  fall: number
}

/** The pieces themselves. People who asked for less motion get none. */
export function ConfettiBurst({origin: {x, y}, burst, fall, ...pieces}: ConfettiBurstProps) {
  if (useReducedMotion()) return null
  // The library counts from the lower edge.
  const fromBelow = {x, y: Glob.get('dimensions').height - y}
  return <Cannon {...pieces} origin={fromBelow} explosionSpeed={burst} fallSpeed={fall} fadeOut />
}
