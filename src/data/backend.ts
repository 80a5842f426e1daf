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

// After one failed socket the client would poll, and remember it: only sockets are spoken everywhere.
forceWebSockets()
export const database = getDatabase(app, hosted?.databaseURL ?? `https://${projectId}.example.org`)

if (localBackend) connectDatabaseEmulator(database, localBackend.hostname, Number(localBackend.port))

let auth: Auth | undefined

/** Accounts begin with the first question about them. */
export function getAuth() {
  if (auth) return auth
  auth = startAuth(app)
  if (localBackend) connectAuthEmulator(auth, localBackend.origin, {disableWarnings: true})
  return auth
}

/**
 * Opens the socket before anybody asks for something. Once there are accounts, the client keeps it back until the kept
 * sign-in was checked, which takes as long again: so nobody may ask for them before this has ended.
 */
export async function openConnection() {
  goOnline(database)
  // The client looks for accounts in the second task from here.
  for (let task = 0; task < 3; task++) await new Promise(next => setTimeout(next))
}

/** Base address of the cloud API. */
export const baseAPIRoute = () => {
  if (localBackend) return `${localBackend.origin}/api`
  return projectId === productionProjectId ? productionAPI : developmentAPI
}
