import {VantiloWelcome} from '#/platform/VantiloWelcome'
import {onDemand} from '#/ui/onDemand'
import {NotBuiltYet} from './NotBuiltYet'

/** Screens that start-up may draw in its own place. They bear being drawn without a route. */
export const firstScreens = {
  // A new visitor's first sight comes with the program.
  vantiloWelcome: VantiloWelcome,
  joinLockedApp: NotBuiltYet,
  welcome: NotBuiltYet,
  root: onDemand(() => import('#/home/Root'), 'Root'),
}
