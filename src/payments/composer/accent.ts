import {Rex} from '#/services/Rex'
import {accentColorOnWhite} from '#/ui/appColors'

/** The app's color in the invoice composer. If the app has none, the color of its navigation bar. */
export const composerAccent = () => accentColorOnWhite(Rex.getConfig()?.colors?.navbar || undefined)
