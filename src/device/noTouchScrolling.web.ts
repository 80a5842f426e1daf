import type {ViewStyle} from 'react-native'

/** Style for views that users drag. It keeps the browser from scrolling or going back meanwhile. */
export const noTouchScrolling = {touchAction: 'none'} as unknown as ViewStyle
