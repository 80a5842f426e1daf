import type {build as vantilo} from '#build/build'

type Start = {
  build?: Partial<typeof vantilo>
  signedIn?: boolean
  /** The app in the page's URL. */
  linkedAppID?: string
  /** The last used app. */
  lastAppID?: string
  records?: Record<string, unknown>
  /** How many times the database refuses to read the app's metadata. */
  refusals?: number
}

/** Starts the program. Returns its first screen, the current app and the database paths that were read. */
async function start({build, signedIn = false, linkedAppID, lastAppID, records = {}, refusals = 0}: Start) {
  const readPaths: string[] = []
  jest.resetModules()
  const {build: vantilo} = jest.requireActual<typeof import('#build/build')>('#build/build')
  jest.doMock('#build/build', () => ({build: {...vantilo, ...build}}))
  jest.doMock('#/device/pageURL', () => ({
    ...jest.requireActual('#/device/pageURL'),
    linkedAppID: linkedAppID ?? null,
  }))
  jest.doMock('#/data/backend', () => ({openConnection: async () => {}}))
  jest.doMock('#/data/signIn', () => ({
    onAuthStateChanged: async () => signedIn,
    onSignedOut: () => {},
    refreshIDToken: async () => '',
    getUserID: () => (signedIn ? 'nora' : undefined),
  }))
  jest.doMock('#/device/localStorage', () => ({
    localStorageGetItemAsync: async (key: string) => (key === 'databaseAppID' ? lastAppID : null),
    localStorageSetItemAsync: async () => {},
  }))
  jest.doMock('#/data/records', () => ({
    ...jest.requireActual('#/data/records'),
    read: async (path: string) => {
      readPaths.push(path)
      if (path === '/appsMetadata/maple' && refusals-- > 0)
        throw Object.assign(new Error(), {code: 'PERMISSION_DENIED'})
      return records[path] ?? null
    },
    readWithout: async (path: string) => records[`${path}/`] ?? {},
  }))
  const {startUp} = require('./startUp') as typeof import('./startUp')
  const {getDatabaseAppID} = require('#/core/currentApp') as typeof import('#/core/currentApp')
  return {screen: await startUp(), app: getDatabaseAppID(), read: readPaths}
}

// A "/" at the end marks a record that is read with `readWithout`: start-up reads the member without the notifications.
const maple = {
  '/appsMetadata/maple': {name: 'Maple'},
  '/apps/maple/users/nora/': {firstName: 'Nora', email: 'nora@example.org'},
}
// Nora hasn't joined this app: her record there has no e-mail address.
const lockedMaple = {'/appsMetadata/maple': {locked: true}, '/apps/maple/users/nora/': {firstName: 'Nora'}}
const edition = {metaAppID: 'edition'}
const standalone = {slug: 'maple', databaseAppID: 'maple'}
/** The build for campuses. `davevarAzarerApps` maps the app of each campus to its edition. */
const campuses = {slug: 'davevarazarer', davevarAzarerApps: {maple: 'hill'}}
const editionRecords = {'/metaApps/edition': {primaryApp: 'maple'}}

// The app id is 'VANTILO' while no app is open.
test.each<[string, Start, screen: string, app: string]>([
  ['a visitor, regardless of the last used app', {lastAppID: 'maple', records: maple}, 'vantiloWelcome', 'VANTILO'],
  ['a member of the last used app', {signedIn: true, lastAppID: 'maple', records: maple}, 'root', 'maple'],
  ['a user without an app', {signedIn: true, lastAppID: 'VANTILO', records: maple}, 'vantiloWelcome', 'VANTILO'],
  ['a user who has yet to join', {signedIn: true, lastAppID: 'maple', records: lockedMaple}, 'joinLockedApp', 'maple'],
  [
    'a user whose sign-up was interrupted',
    {signedIn: true, lastAppID: 'maple', records: {...maple, '/apps/maple/users/nora/': {email: 'nora@example.org'}}},
    'welcome',
    'maple',
  ],
  ['a member of a deleted app', {signedIn: true, lastAppID: 'maple'}, 'vantiloWelcome', 'VANTILO'],
  [
    'a member whose first read is refused',
    {signedIn: true, lastAppID: 'maple', records: maple, refusals: 1},
    'root',
    'maple',
  ],
  [
    'a user whose reads are all refused',
    {signedIn: true, lastAppID: 'maple', records: maple, refusals: 9},
    'vantiloWelcome',
    'VANTILO',
  ],
  ["an edition's visitor", {build: edition, records: {...maple, ...editionRecords}}, 'welcome', 'maple'],
  [
    'staff, who may join a private app without its passcode',
    {build: {superAdminUserIDs: ['nora']}, signedIn: true, lastAppID: 'maple', records: lockedMaple},
    'welcome',
    'maple',
  ],
  ["an edition's locked app", {build: edition, records: {...lockedMaple, ...editionRecords}}, 'joinLockedApp', 'maple'],
  ["a standalone build's locked app", {build: standalone, records: lockedMaple}, 'welcome', 'maple'],
  ['a member in a standalone build', {build: standalone, signedIn: true, records: maple}, 'root', 'maple'],
  [
    'a visitor with a link to a campus',
    {
      build: campuses,
      linkedAppID: 'maple',
      records: {...maple, '/metaApps/hill': {title: 'Hill'}},
    },
    'welcome',
    'maple',
  ],
  ["a standalone build's missing app", {build: standalone}, 'vantiloWelcome', 'VANTILO'],
])('the first screen for %s', async (_, options, screen, app) => {
  expect(await start(options)).toMatchObject({screen, app})
})

test('a standalone build opens its own app without a passcode, but no other one', async () => {
  await start({build: standalone, signedIn: true, records: lockedMaple})
  const {enterAppIfStillWanted: enter} = require('#/data/firstScreen') as typeof import('#/data/firstScreen')
  const screens = [await enter('maple', {locked: true}), await enter('oak', {locked: true})]
  expect(screens).toEqual(['welcome', 'joinLockedApp'])
})

test('the build for campuses reads no app until the user has chosen a campus', async () => {
  const build = {...campuses, databaseAppID: 'maple'}
  const {screen, read} = await start({build, signedIn: true, lastAppID: 'maple', records: maple})
  expect(screen).toBe('vantiloWelcome')
  expect(read).toEqual([])
})
