import {runInThisContext} from 'node:vm'
import type {AlertButton} from '#/device/alert'
import {origin} from './testServer'

// Signed-in clients for tests. They share the demo apps of a local backend.

const cleanups: (() => Promise<void>)[] = []

afterAll(() => Promise.all(cleanups.map(cleanUp => cleanUp())))

function load(storage: Map<string, string>) {
  const showAlert = jest.fn<void, [title: string, message?: string, buttons?: AlertButton[]]>()
  // Expo replaces the global `fetch` by one that needs native code. Node's own `fetch` still exists outside Jest's
  // context.
  jest.doMock('expo/src/winter/fetch/index', () => ({fetch: runInThisContext('fetch')}))
  jest.doMock('expo-crypto', () => ({getRandomValues: jest.requireActual('node:crypto').randomFillSync}))
  jest.doMock('#/device/pageURL', () => ({...jest.requireActual('#/device/pageURL'), pageOrigin: origin}))
  jest.doMock('#/device/signInStore', () => ({startAuth: require('firebase/auth').initializeAuth}))
  jest.doMock('#/device/alert', () => ({showAlert}))
  // The real module would keep monitoring the connection after the last test.
  jest.doMock('./connection', () => ({expectResponse: () => () => {}, trackResponse: (response: unknown) => response}))
  jest.doMock('#/device/localStorage', () => ({
    localStorageGetItemAsync: async (key: string) => storage.get(key) ?? null,
    localStorageSetItemAsync: async (key: string, value: string) => storage.set(key, value),
    localStorageDeleteItemAsync: async (key: string) => storage.delete(key),
  }))
  const {signInWithEmailAndPassword} = require('firebase/auth') as typeof import('firebase/auth')
  const {deleteApp} = require('firebase/app') as typeof import('firebase/app')
  const {goOffline, goOnline} = require('firebase/database') as typeof import('firebase/database')
  const {firebaseApp, database, getAuth} = require('./backend') as typeof import('./backend')
  const auth = getAuth()
  cleanups.push(async () => {
    await auth.signOut()
    await deleteApp(firebaseApp)
  })
  return {
    ...(require('#/services/Analytics') as typeof import('#/services/Analytics')),
    ...(require('#/services/Database') as typeof import('#/services/Database')),
    ...(require('#/services/Firebase') as typeof import('#/services/Firebase')),
    ...(require('#/services/Rex') as typeof import('#/services/Rex')),
    ...(require('#/core/currentApp') as typeof import('#/core/currentApp')),
    auth,
    records: require('./records') as typeof import('./records'),
    storage,
    showAlert,
    goOffline: () => goOffline(database),
    goOnline: () => goOnline(database),
    signIn: (email: string, password = 'maplehollow') => signInWithEmailAndPassword(auth, email, password),
  }
}

/**
 * Loads the whole program in isolation, signed in as a demo user or as nobody. `storage` is the device's storage. To
 * test a restart of the program, pass the `storage` of an earlier client.
 */
export async function clientAs(email: string | null, appID = 'MapleHollowSchool', storage = new Map<string, string>()) {
  let client: ReturnType<typeof load> | undefined
  jest.isolateModules(() => {
    client = load(storage)
  })
  if (!client) throw new Error('The program did not load.')
  client.setDatabaseAppID(appID)
  if (email) await client.signIn(email)
  return client
}
