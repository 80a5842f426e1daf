import type {Analytics} from '#/services/Analytics'
import type {Database} from '#/services/Database'
import type {Firebase} from '#/services/Firebase'
import type {Rex} from '#/services/Rex'

/** What signing up and logging in work with. Their steps take it along, so that a test can be several phones at once. */
export type Services = {
  Analytics: typeof Analytics
  Database: typeof Database
  Firebase: typeof Firebase
  Rex: typeof Rex
}
