import {Dimensions, type ViewStyle} from 'react-native'

const {width, height} = Dimensions.get('window')

/** What the program takes its measures from, read once. */
export const frame = {width, height}

/** On phones the same as the frame; a browser's window may be wider. */
export const windowWidth = width
export const fillWindow = (_isFilled: boolean) => {}

let scale = 1

/** The scale at which the frame is drawn. Distances of touches are in points of the glass: divide them by it. */
export const frameScale = () => scale

/** Keeps the first size of the frame, and scales it to fit another window. */
export function frameIn(window: {width: number; height: number}): ViewStyle {
  scale = window.width === width ? 1 : Math.min(window.width / width, window.height / height)
  if (scale === 1) return {flex: 1, width: '100%'}
  return {width, height: window.height / scale, transform: [{scale}], transformOrigin: 'top'}
}
