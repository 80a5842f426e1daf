import {VantiloWelcome} from '#/platform/VantiloWelcome'
import {lazyComponent} from '#/ui/lazyComponent'

/** Screens that `InitialScreen` may render. It passes them no `route` prop. */
export const firstScreens = {
  // Not loaded on demand, since it is the first screen that new visitors see.
  vantiloWelcome: VantiloWelcome,
  joinLockedApp: lazyComponent(() => import('#/accounts/codes/JoinLockedApp')),
  welcome: lazyComponent(() => import('#/accounts/Welcome')),
  root: lazyComponent(() => import('#/home/Root')),
}
