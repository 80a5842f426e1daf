import {VantiloWelcome} from '#/platform/VantiloWelcome'
import {onDemand} from '#/ui/onDemand'

/** Screens that start-up may draw in its own place. They bear being drawn without a route. */
export const firstScreens = {
  // A new visitor's first sight comes with the program.
  vantiloWelcome: VantiloWelcome,
  joinLockedApp: onDemand(() => import('#/accounts/codes/JoinLockedApp')),
  welcome: onDemand(() => import('#/accounts/Welcome')),
  root: onDemand(() => import('#/home/Root')),
}
