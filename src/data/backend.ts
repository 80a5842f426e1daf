import {initializeApp} from 'firebase/app'
import {connectAuthEmulator} from 'firebase/auth'
import {connectDatabaseEmulator, forceWebSockets, getDatabase} from 'firebase/database'
import {localBackend} from '#/core/localBackend'
import {startAuth} from '#/device/signInStore'
import {build} from '#build/build'

const {hosted, projectId, productionProjectId, productionAPI, developmentAPI} = build.backend

export const app = initializeApp(
  hosted ? {...hosted, projectId} : {apiKey: 'local', projectId, storageBucket: projectId},
)
export const auth = startAuth(app)

// After one failed socket the client would poll, and remember it: only sockets are spoken everywhere.
forceWebSockets()
export const database = getDatabase(app, hosted?.databaseURL ?? `https://${projectId}.example.org`)

if (localBackend) {
  connectAuthEmulator(auth, localBackend.origin, {disableWarnings: true})
  connectDatabaseEmulator(database, localBackend.hostname, Number(localBackend.port))
}

/** Base address of the cloud API. */
export const baseAPIRoute = () => {
  if (localBackend) return `${localBackend.origin}/api`
  return projectId === productionProjectId ? productionAPI : developmentAPI
}
