import {Dimensions, type ViewStyle} from 'react-native'

const {width, height} = Dimensions.get('window')

/** The size on which the layout is based. Read once, at start-up. */
export const frame = {width, height}

/** On phones, the window is as wide as the frame. In browsers, it may be wider. */
export const windowWidth = width
/** In browsers, makes the frame as wide as the window. On phones, it always is. */
export const fillWindow = (_isFilled: boolean) => {}

let scale = 1

/** Scale at which the frame is rendered. Touch distances are in points of the screen: divide them by this scale. */
export const frameScale = () => scale

/** Style of the frame: it keeps its initial width and is scaled to fit the current window. */
export function frameStyle(window: {width: number; height: number}): ViewStyle {
  scale = window.width === width ? 1 : Math.min(window.width / width, window.height / height)
  if (scale === 1) return {flex: 1, width: '100%'}
  return {width, height: window.height / scale, transform: [{scale}], transformOrigin: 'top'}
}
