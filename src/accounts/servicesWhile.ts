import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Rex} from '#/services/Rex'
import type {Services} from './services'

/** For one attempt. Whoever has left may be in another app, about which the next step would be: it fails instead. */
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
