import {load} from './load'
import {NotBuiltYet} from './NotBuiltYet'

/** Screens that start-up may draw in its own place. They bear being drawn without a route. */
export const firstScreens = {
  vantiloWelcome: load(() => import('#/platform/VantiloWelcome'), 'VantiloWelcome'),
  joinLockedApp: NotBuiltYet,
  welcome: NotBuiltYet,
  root: load(() => import('#/home/Root'), 'Root'),
}
