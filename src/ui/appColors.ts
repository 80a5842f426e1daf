import {glob} from '#/core/glob'
import {getConfig} from '#/core/session'
import {asShapeOnWhite, asTextOnWhite} from './readable'

/** The app's colour exactly as its admins have set it, or a default. To fill buttons, use `useButtonFill`. */
export const buttonColor = (fallback: string = glob.vantiloColor) => getConfig()?.colors?.button || fallback

/** The app's colour for icons and lines on white: darkened if it would be hard to see. */
export const appColorOnWhite = (fallback?: string) => asShapeOnWhite(buttonColor(fallback))

/** The app's colour for headings on white. */
export const headingColorOnWhite = () => asTextOnWhite(getConfig()?.colors?.text || 'black')
