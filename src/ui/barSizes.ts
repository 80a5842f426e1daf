import {Glob} from '#/services/Glob'

const {width, height} = Glob.get('dimensions')

export const barHeight = Glob.get('navBarHeight')
/** Space above the bar's content for the system's status bar. */
export const statusBarPadding = 0.035 * height + 12
/** Size of the icons in the home screen's bar, and of the share icon in other bars. */
export const largeBarIconSize = Math.min(0.07 * width, 42)

/** Size of most icons in other bars, such as the back button's. On phones, it may be less than `largeBarIconSize`. */
export const barButtonIconSize = (screenWidth: number) =>
  Math.min(0.07 * screenWidth, Glob.deviceHasTabletDimensions() ? 42 : 26)
