import type {ScrollViewProps} from 'react-native'

/** Dragging the page hides the keyboard. */
export const keyboardDismissMode: ScrollViewProps['keyboardDismissMode'] = 'on-drag'
