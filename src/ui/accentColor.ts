import {glob} from '#/core/glob'
import {getConfig} from '#/core/session'
import {asShapeOnWhite, asTextOnWhite} from './readable'

/** The app's own colour as it was chosen, for `useFill`; the platform's, or another, where it has none. */
export const buttonColor = (otherwise: string = glob.vantiloColor) => getConfig()?.colors?.button || otherwise

/** The same for marks, lines and what is chosen on white: darker where it would be lost. */
export const accentColor = (otherwise?: string) => asShapeOnWhite(buttonColor(otherwise))

/** The app's own colour for headings on white. */
export const headingColor = () => asTextOnWhite(getConfig()?.colors?.text || 'black')
