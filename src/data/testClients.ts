import {runInThisContext} from 'node:vm'
import type {AlertButton} from '#/device/alert'
import {origin} from './testServer'

// Signed-in clients for tests. They share the demo apps of a local backend.

const switchOff: (() => Promise<void>)[] = []

afterAll(() => Promise.all(switchOff.map(off => off())))

function load(kept: Map<string, string>) {
  const showAlert = jest.fn<void, [title: string, message?: string, buttons?: AlertButton[]]>()
  jest.doMock('expo/src/winter/fetch/index', () => ({fetch: runInThisContext('fetch')}))
  jest.doMock('expo-crypto', () => ({getRandomValues: jest.requireActual('node:crypto').randomFillSync}))
  jest.doMock('#/device/pageURL', () => ({...jest.requireActual('#/device/pageURL'), pageOrigin: origin}))
  jest.doMock('#/device/signInStore', () => ({startAuth: require('firebase/auth').initializeAuth}))
  jest.doMock('#/device/alert', () => ({showAlert}))
  // The real one would keep monitoring the connection after the last test.
  jest.doMock('./connection', () => ({expectAnswer: () => () => {}, awaited: (answer: unknown) => answer}))
  jest.doMock('#/device/localStorage', () => ({
    localStorageGetItemAsync: async (key: string) => kept.get(key) ?? null,
    localStorageSetItemAsync: async (key: string, value: string) => kept.set(key, value),
    localStorageDeleteItemAsync: async (key: string) => kept.delete(key),
  }))
  const {signInWithEmailAndPassword} = require('firebase/auth') as typeof import('firebase/auth')
  const {deleteApp} = require('firebase/app') as typeof import('firebase/app')
  const {goOffline} = require('firebase/database') as typeof import('firebase/database')
  const {app, database, getAuth} = require('./backend') as typeof import('./backend')
  const auth = getAuth()
  switchOff.push(async () => {
    await auth.signOut()
    await deleteApp(app)
  })
  return {
    ...(require('#/services/Analytics') as typeof import('#/services/Analytics')),
    ...(require('#/services/Database') as typeof import('#/services/Database')),
    ...(require('#/services/Firebase') as typeof import('#/services/Firebase')),
    ...(require('#/services/Rex') as typeof import('#/services/Rex')),
    ...(require('#/core/currentApp') as typeof import('#/core/currentApp')),
    auth,
    records: require('./records') as typeof import('./records'),
    kept,
    showAlert,
    goOffline: () => goOffline(database),
    signIn: (email: string, password = 'maplehollow') => signInWithEmailAndPassword(auth, email, password),
  }
}

/**
 * Loads the whole program in isolation, signed in as a demo user or as nobody. `kept` is the storage of an earlier run.
 */
export async function clientAs(email: string | null, appID = 'MapleHollowSchool', kept = new Map<string, string>()) {
  let client: ReturnType<typeof load> | undefined
  jest.isolateModules(() => {
    client = load(kept)
  })
  if (!client) throw new Error('The program did not load.')
  client.setDatabaseAppID(appID)
  if (email) await client.signIn(email)
  return client
}
