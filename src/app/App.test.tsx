import {configure, fireEvent, render, screen} from '@testing-library/react-native'
import {origin} from '#/data/testServer'
import type {Push} from '#/device/push'

// Runs the app as on a phone, with mocks for the phone's APIs.

// Expo's `fetch` needs native code, and has replaced the global one. `node:vm` still finds Node's own.
jest.mock('expo/src/winter/fetch/index', () => ({fetch: require('node:vm').runInThisContext('fetch')}))
jest.mock('#/device/signInStore', () => ({startAuth: require('firebase/auth').initializeAuth}))
jest.mock('#/device/fonts', () => ({...jest.requireActual('#/device/fonts'), useIconFonts: () => true}))
jest.mock('#/device/network', () => ({fetchNetworkState: async () => ({isInternetReachable: true})}))
let mockOpenPush: (push: Push) => void
jest.mock('#/device/push', () => ({
  ...jest.requireActual('#/device/push'),
  listenToOpenedPushes: async (open: typeof mockOpenPush) => {
    mockOpenPush = open
  },
}))
// The real function records which data a screen reads, and saves that after some seconds. The test would have to wait.
jest.mock('#/ui/prefetchAndTraceReads', () => ({prefetchAndTraceReads: () => {}}))

// Screens take long to appear, since the code of each is compiled when it first opens.
configure({asyncUtilTimeout: 60_000})

afterAll(async () => {
  const {firebaseApp, getAuth} = require('#/data/backend') as typeof import('#/data/backend')
  await getAuth().signOut()
  await (require('firebase/app') as typeof import('firebase/app')).deleteApp(firebaseApp)
})

test('a member logs in on a phone, sees the home screen and opens the message of a push notification', async () => {
  // The server's origin is known only now, so the app is loaded after this mock.
  jest.doMock('#/device/pageURL', () => ({...jest.requireActual('#/device/pageURL'), pageOrigin: origin}))
  const {App} = require('./App') as typeof import('./App')
  await render(<App />)

  await fireEvent.press(await screen.findByText('Log into your account.'))
  await fireEvent.changeText(await screen.findByLabelText('Email Address'), 'member@example.org')
  await fireEvent.changeText(screen.getByLabelText('Password'), 'maplehollow')
  await fireEvent.press(screen.getByRole('button', {name: 'Log in'}))
  await fireEvent.press(await screen.findByText('Maple Hollow School'))
  await screen.findByText('THIS WEEK')

  const body = 'Class photos from nine. Combs at the front desk.'
  mockOpenPush({request: {identifier: 'a push', content: {title: 'Picture day on Wednesday', body}}})
  await screen.findByText(body)
})
