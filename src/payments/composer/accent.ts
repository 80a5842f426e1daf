import {Rex} from '#/services/Rex'
import {accentColor} from '#/ui/accentColor'

/** The app's color in the invoice composer. If the app has none, the color of its navigation bar. */
export const composerAccent = () => accentColor(Rex.getConfig()?.colors?.navbar || undefined)
