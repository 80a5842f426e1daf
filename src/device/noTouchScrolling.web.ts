import type {ViewStyle} from 'react-native'

/** Dragging the view doesn't make the browser scroll or go back. */
export const noTouchScrolling = {touchAction: 'none'} as unknown as ViewStyle
