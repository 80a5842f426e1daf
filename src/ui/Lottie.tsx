import LottieView, {type AnimationObject} from 'lottie-react-native'
import type {RefObject} from 'react'
import type {StyleProp, ViewStyle} from 'react-native'
import {useReducedMotion} from 'react-native-reanimated'

export type LottieHandle = {play: () => void; pause: () => void; reset: () => void}

export type LottieProps = {
  source: AnimationObject
  autoPlay?: boolean
  /** On unless told otherwise. */
  loop?: boolean
  speed?: number
  resizeMode?: 'cover' | 'contain' | 'center'
  /** Paints everything in the named layers in one colour. */
  colorFilters?: {keypath: string; color: string}[]
  style?: StyleProp<ViewStyle>
  animationRef?: RefObject<LottieHandle | null>
}

/** Plays an animation document; fills its box unless given a style. */
export function Lottie({
  animationRef,
  autoPlay,
  loop = true,
  style = {width: '100%', height: '100%'},
  ...rest
}: LottieProps) {
  const calm = useReducedMotion()
  return (
    <LottieView
      ref={player => {
        if (animationRef) animationRef.current = player
      }}
      autoPlay={autoPlay && !(loop && calm)}
      loop={loop}
      style={style}
      {...rest}
    />
  )
}
