import {Rex} from '#/services/Rex'
import {accentColor} from '#/ui/accentColor'

/** On this page the bar's colour stands in for a missing one. */
export const composerAccent = () => accentColor(Rex.getConfig()?.colors?.navbar || undefined)
