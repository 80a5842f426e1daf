import {Dimensions, type ViewStyle} from 'react-native'

const {width, height} = Dimensions.get('window')

/** What the program takes its measures from, read once. */
export const frame = {width, height}

/** Only a browser's window can be wider than what screens are drawn in. */
export const windowWidth = width
export const fillWindow = (_isFilled: boolean) => {}

let scale = 1

/** How large the frame is drawn. What a finger does is told in the glass's own points, and must be divided by this. */
export const frameScale = () => scale

/** Keeps the first measures, and draws the whole larger or smaller in the middle of another window. */
export function frameIn(window: {width: number; height: number}): ViewStyle {
  scale = window.width === width ? 1 : Math.min(window.width / width, window.height / height)
  if (scale === 1) return {flex: 1, width: '100%'}
  return {width, height: window.height / scale, transform: [{scale}], transformOrigin: 'top'}
}
