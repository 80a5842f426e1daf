import {pulse} from './scenes/signals.ts'
import {platformWelcome, platformWelcomeTap} from './scenes/welcome.ts'

export const animations = {pulse, platformWelcome, platformWelcomeTap}
