import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Rex} from '#/services/Rex'

/** What signing up and logging in use. Tests pass others, to play several phones at once. */
export type Services = {
  Analytics: typeof Analytics
  Database: typeof Database
  Firebase: typeof Firebase
  Rex: typeof Rex
}

/**
 * The services for one attempt to sign in or up. They throw once the person has left: by then another app may be open,
 * which the next step would change.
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
