import type {ViewStyle} from 'react-native'

/** A hand, closed around what it holds. Its names are a browser's own. */
export const grabCursor = (isHeld: boolean) => ({cursor: isHeld ? 'grabbing' : 'grab'}) as unknown as ViewStyle
