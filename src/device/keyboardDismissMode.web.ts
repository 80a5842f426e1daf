import type {ScrollViewProps} from 'react-native'

/**
 * Scrolling doesn't hide the keyboard. Browsers scroll automatically to a focused field, and "on-drag" would then take
 * the focus away again.
 */
export const keyboardDismissMode: ScrollViewProps['keyboardDismissMode'] = 'none'
