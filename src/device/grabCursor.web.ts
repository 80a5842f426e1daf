import type {ViewStyle} from 'react-native'

/** Hand cursor for draggable elements. React Native's types don't know these values. */
export const grabCursor = (isHeld: boolean) => ({cursor: isHeld ? 'grabbing' : 'grab'}) as unknown as ViewStyle
