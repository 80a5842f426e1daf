import {Glob} from '#/services/Glob'

const {width, height} = Glob.get('dimensions')

export const barHeight = Glob.get('navBarHeight')
/** Space above the bar's content for the system's status bar. */
export const statusPadding = 0.035 * height + 12
export const barIconSize = Math.min(0.07 * width, 42)

/** Icons of buttons that screens pass to their bar are a little smaller than those of the home bar. */
export const buttonIconSize = (side: number) => Math.min(0.07 * side, Glob.deviceHasTabletDimensions() ? 42 : 26)
