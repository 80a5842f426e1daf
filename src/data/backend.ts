import {initializeApp} from 'firebase/app'
import {type Auth, connectAuthEmulator} from 'firebase/auth'
import {connectDatabaseEmulator, forceWebSockets, getDatabase, goOnline} from 'firebase/database'
import {localBackend} from '#/core/localBackend'
import {startAuth} from '#/device/signInStore'
import {build} from '#build/build'

const {hosted, projectId, productionProjectId, productionAPI, developmentAPI} = build.backend

export const app = initializeApp(
  hosted ? {...hosted, projectId} : {apiKey: 'local', projectId, storageBucket: projectId},
)

// After one failed socket the client would use polling from then on, which not every backend speaks.
forceWebSockets()
export const database = getDatabase(app, hosted?.databaseURL ?? `https://${projectId}.example.org`)

if (localBackend) connectDatabaseEmulator(database, localBackend.hostname, Number(localBackend.port))

let auth: Auth | undefined

/** Starts the sign-in service when it is first asked for. */
export function getAuth() {
  if (auth) return auth
  auth = startAuth(app)
  if (localBackend) connectAuthEmulator(auth, localBackend.origin, {disableWarnings: true})
  return auth
}

/**
 * Opens the socket to the database early. Once the sign-in service has started, the client opens none before it has
 * checked the kept sign-in, which takes as long again: so nobody may call `getAuth` until this has ended.
 */
export async function openConnection() {
  goOnline(database)
  // The client looks for the sign-in service in the second task from here.
  for (let task = 0; task < 3; task++) await new Promise(next => setTimeout(next))
}

/** Base address of the cloud API. */
export const baseAPIRoute = () => {
  if (localBackend) return `${localBackend.origin}/api`
  return projectId === productionProjectId ? productionAPI : developmentAPI
}
