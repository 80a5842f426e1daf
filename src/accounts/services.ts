import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Rex} from '#/services/Rex'

/** The services for signing up and logging in. Tests pass their own, to simulate several phones at once. */
export type Services = {
  Analytics: typeof Analytics
  Database: typeof Database
  Firebase: typeof Firebase
  Rex: typeof Rex
}

/**
 * The services for one attempt to log in or sign up. After the user has left the screen, every use of them throws an
 * error: another app may be open by then, and the next step of the attempt would change that app.
 */
export function servicesWhile(isFocused: () => boolean): Services {
  const guard = <Service extends object>(service: Service) =>
    new Proxy(service, {
      get(target, name) {
        if (!isFocused()) throw new Error('The person has left.')
        return Reflect.get(target, name)
      },
    })
  return {
    Analytics: guard(Analytics),
    Database: guard(Database),
    Firebase: guard(Firebase),
    Rex: guard(Rex),
  }
}
