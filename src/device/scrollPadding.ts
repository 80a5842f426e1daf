/**
 * Styles of scroll views that a bar partly covers. They are empty here: only browsers would leave a focused field
 * behind the bar.
 */
export const scrollPaddingForTopBar = {}
export const scrollPaddingForBottomBar = {}
