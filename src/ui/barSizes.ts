import {Glob} from '#/services/Glob'

const {width, height} = Glob.get('dimensions')

export const barHeight = Glob.get('navBarHeight')
/** Room above the bar's content for the system's own strip. */
export const statusPadding = 0.035 * height + 12
export const barIconSize = Math.min(0.07 * width, 42)

/** Buttons that screens bring along are drawn a little smaller than the home bar's own. */
export const buttonIconSize = (side: number) => Math.min(0.07 * side, Glob.deviceHasTabletDimensions() ? 42 : 26)
