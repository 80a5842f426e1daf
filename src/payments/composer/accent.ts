import {Rex} from '#/services/Rex'
import * as app from '#/ui/accentColor'

/** On this page the bar's colour stands in for a missing one. */
export const accentColor = () => app.accentColor(Rex.getConfig()?.colors?.navbar || undefined)
