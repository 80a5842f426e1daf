import type {ScrollViewProps} from 'react-native'

/** Dragging a page puts the keyboard away. */
export const keyboardDismissMode: ScrollViewProps['keyboardDismissMode'] = 'on-drag'
