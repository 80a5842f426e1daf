import Cannon from 'react-native-confetti-cannon'
import {useReducedMotion} from 'react-native-reanimated'
import {Glob} from '#/services/Glob'

export type ConfettiBurstProps = {
  count: number
  origin: {x: number; y: number}
  colors: string[]
  /** Milliseconds until the pieces have reached the top. */
  burstDuration: number
  /** Milliseconds in which the pieces fall from the top and disappear. */
  fallDuration: number
}

/** The confetti pieces. Not rendered if the user prefers reduced motion. */
export function ConfettiBurst({origin: {x, y}, burstDuration, fallDuration, ...pieces}: ConfettiBurstProps) {
  if (useReducedMotion()) return null
  // The library measures from the lower edge.
  const fromBelow = {x, y: Glob.get('dimensions').height - y}
  return <Cannon {...pieces} origin={fromBelow} explosionSpeed={burstDuration} fallSpeed={fallDuration} fadeOut />
}
