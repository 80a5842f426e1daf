import {platform} from '../settings'

export const build = platform
