import type {ScrollViewProps} from 'react-native'

/** Browsers scroll automatically to a focused field. With "on-drag", that would take the focus away again. */
export const keyboardDismissMode: ScrollViewProps['keyboardDismissMode'] = 'none'
