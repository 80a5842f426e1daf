import type {ViewStyle} from 'react-native'

/** A finger on it draws it: the browser neither scrolls nor goes back meanwhile. */
export const ownTouch = {touchAction: 'none'} as unknown as ViewStyle
