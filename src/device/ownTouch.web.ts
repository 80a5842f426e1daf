import type {ViewStyle} from 'react-native'

/** Lets a finger drag the view while the browser neither scrolls nor goes back. */
export const ownTouch = {touchAction: 'none'} as unknown as ViewStyle
