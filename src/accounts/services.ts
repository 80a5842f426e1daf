import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Rex} from '#/services/Rex'

const services = {Analytics, Database, Firebase, Rex}

/** What signing up and logging in work with. Their steps take it along, so that a test can be several phones at once. */
export type Services = typeof services

/** For one attempt. Who has left may be in another app, about which the next step would be: it fails instead. */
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

/** What went wrong, in the sign-in service's own words. */
export const reasonOf = (error: unknown): {code?: string; message?: string} => Object(error)
