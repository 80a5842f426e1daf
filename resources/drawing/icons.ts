import type {Drawing} from './drawing.ts'
import {square} from './drawing.ts'
import {smile} from './marks.ts'

export const icons: Record<string, Drawing> = {
  'vantilo-logo-smile': square(256, 256, smile()),
}
