import {initializeApp} from 'firebase/app'
import {type Auth, connectAuthEmulator} from 'firebase/auth'
import {connectDatabaseEmulator, forceWebSockets, getDatabase, goOnline} from 'firebase/database'
import {localBackend} from '#/core/localBackend'
import {startAuth} from '#/device/signInStore'
import {build} from '#build/build'

const {hosted, projectId, productionProjectId, productionAPI, developmentAPI} = build.backend

export const firebaseApp = initializeApp(
  hosted ? {...hosted, projectId} : {apiKey: 'local', projectId, storageBucket: projectId},
)

// After a failed web socket, the client would use long polling from then on, which not every backend supports.
forceWebSockets()
// With the local backend, the client only takes the database's name from this URL.
export const database = getDatabase(firebaseApp, hosted?.databaseURL ?? `https://${projectId}.example.org`)

if (localBackend) connectDatabaseEmulator(database, localBackend.hostname, Number(localBackend.port))

let auth: Auth | undefined

/** Starts the authentication client on first use. */
export function getAuth() {
  if (auth) return auth
  auth = startAuth(firebaseApp)
  if (localBackend) connectAuthEmulator(auth, localBackend.origin, {disableWarnings: true})
  return auth
}

/**
 * Opens the database connection early. Once the authentication client exists, the database client waits for the stored
 * session before it connects, which takes twice as long. So `getAuth` must not be called before this function has
 * finished.
 */
export async function openConnection() {
  goOnline(database)
  // The database client looks for the authentication client two tasks of the event loop later. This waits for three.
  for (let task = 0; task < 3; task++) await new Promise(next => setTimeout(next))
}

/** Base URL of the cloud API. */
export const baseAPIRoute = () => {
  if (localBackend) return `${localBackend.origin}/api`
  return projectId === productionProjectId ? productionAPI : developmentAPI
}
