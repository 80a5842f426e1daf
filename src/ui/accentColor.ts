import {glob} from '#/core/glob'
import {getConfig} from '#/core/session'

/** The app's own colour for what can be pressed; the platform's, or another, where it has none. */
export const accentColor = (otherwise: string = glob.vantiloColor) => getConfig()?.colors?.button || otherwise
