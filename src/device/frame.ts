import {Dimensions, type ViewStyle} from 'react-native'

const {width, height} = Dimensions.get('window')

/** Size of the frame: the area in which the program is rendered. The layout is based on its size at start-up. */
export const frame = {width, height}

/** Maximum width of a screen. It is larger than the frame's width only in browsers. */
export const windowWidth = width
/** In browsers, makes the frame as wide as the window. Does nothing on phones and tablets. */
export const fillWindow = (_isFilled: boolean) => {}

let scale = 1

/** Scale at which the frame is rendered. Touch distances are in points of the screen: divide them by this scale. */
export const frameScale = () => scale

/**
 * Style of the frame. When a tablet is rotated or a phone is unfolded, the frame keeps its initial width and is scaled
 * to fit the window.
 */
export function frameStyle(window: {width: number; height: number}): ViewStyle {
  scale = window.width === width ? 1 : Math.min(window.width / width, window.height / height)
  if (scale === 1) return {flex: 1, width: '100%'}
  return {width, height: window.height / scale, transform: [{scale}], transformOrigin: 'top'}
}
