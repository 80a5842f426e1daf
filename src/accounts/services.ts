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
 * The services for one attempt to log in or sign up. They throw once the user has left the screen: by then another app
 * may be open, and the next step would change that one.
 */
export function servicesWhile(isHere: () => boolean): Services {
  const guarded = <Service extends object>(service: Service) =>
    new Proxy(service, {
      get(operations, name) {
        if (!isHere()) throw new Error('The person has left.')
        return Reflect.get(operations, name)
      },
    })
  return {
    Analytics: guarded(Analytics),
    Database: guarded(Database),
    Firebase: guarded(Firebase),
    Rex: guarded(Rex),
  }
}
