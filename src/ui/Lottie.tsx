import LottieView, {type AnimationObject} from 'lottie-react-native'
import type {StyleProp, ViewStyle} from 'react-native'
import {useReducedMotion} from 'react-native-reanimated'

export type LottieProps = {
  source: AnimationObject
  autoPlay?: boolean
  /** True by default. */
  loop?: boolean
  speed?: number
  resizeMode?: 'cover' | 'contain' | 'center'
  /** Colours everything in the named layers. */
  colorFilters?: {keypath: string; color: string}[]
  style?: StyleProp<ViewStyle>
}

/** Plays a Lottie animation. Fills its container unless a style is given. */
export function Lottie({autoPlay, loop = true, style = {width: '100%', height: '100%'}, ...rest}: LottieProps) {
  const isMotionReduced = useReducedMotion()
  return <LottieView autoPlay={autoPlay && !(loop && isMotionReduced)} loop={loop} style={style} {...rest} />
}
