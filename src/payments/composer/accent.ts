import {Rex} from '#/services/Rex'
import {appColorOnWhite} from '#/ui/appColors'

/** The app's color in the invoice composer. If the app has none, the color of its navigation bar. */
export const composerAccent = () => appColorOnWhite(Rex.getConfig()?.colors?.navbar || undefined)
