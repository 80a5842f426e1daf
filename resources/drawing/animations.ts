import {pulse} from './scenes/signals.ts'
import {arrow, platformWelcome, platformWelcomeTap} from './scenes/welcome.ts'

export const animations = {arrow, pulse, platformWelcome, platformWelcomeTap}
