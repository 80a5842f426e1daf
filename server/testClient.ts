import {mkdtemp, rm} from 'node:fs/promises'
import {tmpdir} from 'node:os'
import {join} from 'node:path'
import {deleteApp, type FirebaseApp, initializeApp} from 'firebase/app'
import {connectAuthEmulator, getAuth, signOut} from 'firebase/auth'
import {connectDatabaseEmulator, getDatabase, goOffline} from 'firebase/database'
import {connectStorageEmulator, getStorage} from 'firebase/storage'
import {type Options, startServer} from './start.ts'

const apps: FirebaseApp[] = []

/** The same client libraries as in the app. Each call acts as another person's device. */
export function connect(origin: string) {
  const {hostname, port} = new URL(origin)
  const app = initializeApp({apiKey: 'any', projectId: 'any', storageBucket: 'any'}, String(apps.length))
  apps.push(app)
  const auth = getAuth(app)
  connectAuthEmulator(auth, origin, {disableWarnings: true})
  const database = getDatabase(app, origin)
  connectDatabaseEmulator(database, hostname, Number(port))
  const storage = getStorage(app)
  connectStorageEmulator(storage, hostname, Number(port))
  return {auth, database, storage}
}

/** Ends all clients. Their timers would keep the test process running. */
export async function disconnect() {
  for (const app of apps.splice(0)) {
    await signOut(getAuth(app))
    goOffline(getDatabase(app))
    await deleteApp(app)
  }
}

/** Starts a server with its own temporary folder. */
export async function openServer(options: Omit<Options, 'data'> = {}) {
  const data = await mkdtemp(join(tmpdir(), 'server-'))
  const server = await startServer({...options, data})
  const close = async () => {
    await disconnect()
    await server.close()
    await rm(data, {recursive: true})
  }
  return {origin: server.origin, data, close}
}

/** Rules that allow everything. */
export const open = {'.read': true, '.write': true}
