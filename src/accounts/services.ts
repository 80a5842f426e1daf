import type {Analytics} from '#/services/Analytics'
import type {Database} from '#/services/Database'
import type {Firebase} from '#/services/Firebase'
import type {Rex} from '#/services/Rex'

/** The services that signing up and logging in use. Tests pass others, to play several phones at once. */
export type Services = {
  Analytics: typeof Analytics
  Database: typeof Database
  Firebase: typeof Firebase
  Rex: typeof Rex
}
