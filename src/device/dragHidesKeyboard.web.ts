import type {ScrollViewProps} from 'react-native'

/** A browser also scrolls by itself to the field that gets the focus, which must keep it. */
export const keyboardDismissMode: ScrollViewProps['keyboardDismissMode'] = 'none'
