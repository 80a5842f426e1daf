import {VantiloWelcome} from '#/platform/VantiloWelcome'
import {onDemand} from '#/ui/onDemand'

/** Screens that `InitialScreen` may render. They must work without a route. */
export const firstScreens = {
  // Not loaded on demand, since it is the first screen that new visitors see.
  vantiloWelcome: VantiloWelcome,
  joinLockedApp: onDemand(() => import('#/accounts/codes/JoinLockedApp')),
  welcome: onDemand(() => import('#/accounts/Welcome')),
  root: onDemand(() => import('#/home/Root')),
}
