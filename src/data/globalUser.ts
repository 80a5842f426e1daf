import {baseDbGlobalUserRoute} from './paths'
import {live, merge, read} from './records'

/** What the whole platform knows of a person, outside every app. */
export type GlobalUser = {
  email?: string
  firstName?: string
  lastName?: string
  createdAtTimestamp?: string
  mostRecentApp?: string
  mostRecentStandaloneAppSlug?: string
  appsJoined?: Record<string, true>
  appsCreated?: Record<string, true>
  commerce?: {orders?: Record<string, {appID?: string}>}
}

export const fetchGlobalUser = () => read<GlobalUser>(baseDbGlobalUserRoute())

export const [subscribeToGlobalUser] = live<GlobalUser>(baseDbGlobalUserRoute)

export const setGlobalUser = (fields: GlobalUser) => merge(baseDbGlobalUserRoute(), fields)
