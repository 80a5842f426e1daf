import {glob} from '#/core/glob'
import {getConfig} from '#/core/session'
import {asTextOnWhite} from './readable'

/** The app's own colour for what can be pressed; the platform's, or another, where it has none. */
export const accentColor = (otherwise: string = glob.vantiloColor) => getConfig()?.colors?.button || otherwise

/** The app's own colour for headings on white. */
export const headingColor = () => asTextOnWhite(getConfig()?.colors?.text || 'black')
