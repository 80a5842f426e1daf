import assert from 'node:assert/strict'
import {readFileSync} from 'node:fs'
import {mkdtemp, rm} from 'node:fs/promises'
import {tmpdir} from 'node:os'
import {join} from 'node:path'
import {after, before, test} from 'node:test'
import {deleteApp, type FirebaseApp, initializeApp, setLogLevel} from 'firebase/app'
import {
  connectAuthEmulator,
  createUserWithEmailAndPassword,
  getAuth,
  signInWithEmailAndPassword,
  signOut,
} from 'firebase/auth'
import {connectDatabaseEmulator, get, getDatabase, ref, set, update} from 'firebase/database'
import demo from '../seeds/demo.ts'
import {accounts, type Person, password, uidOf} from '../seeds/people.ts'
import {startServer} from '../start.ts'
import {accessRules} from './accessRules.ts'
import {inSchool} from './testSchool.ts'

let server: Awaited<ReturnType<typeof startServer>>
let folder: string
const apps: FirebaseApp[] = []

before(async () => {
  setLogLevel('silent')
  folder = await mkdtemp(join(tmpdir(), 'rules-'))
  server = await startServer({data: folder, seed: demo})
})
after(async () => {
  for (const app of apps) {
    // Without this a timer for the next token keeps the test alive.
    await signOut(getAuth(app))
    await deleteApp(app)
  }
  await server.close()
  await rm(folder, {recursive: true})
})

/** The database as this person's app talks to it; `null` is a visitor. */
async function connect(who: {email: string} | null) {
  const app = initializeApp({apiKey: 'any', projectId: 'vantilo-local'}, String(apps.length))
  apps.push(app)
  if (who) {
    const auth = getAuth(app)
    connectAuthEmulator(auth, server.origin, {disableWarnings: true})
    const isNew = !Object.values(accounts).some(({email}) => email === who.email)
    await (isNew ? createUserWithEmailAndPassword : signInWithEmailAndPassword)(auth, who.email, password)
  }
  const {hostname, port} = new URL(server.origin)
  const database = getDatabase(app, server.origin)
  connectDatabaseEmulator(database, hostname, Number(port))
  return {
    uid: who && getAuth(app).currentUser?.uid,
    reads: (path: string) => passes(get(ref(database, path))),
    writes: (path: string, value: unknown) => passes(set(ref(database, path), value)),
    merges: (path: string, changes: object) => passes(update(ref(database, path), changes)),
  }
}

const passes = (attempt: Promise<unknown>) =>
  attempt.then(
    () => true,
    error => {
      assert.match(String(error), /permission.denied/i)
      return false
    },
  )

const post = async (endpoint: string, body: object) =>
  (await fetch(`${server.origin}/api/${endpoint}`, {method: 'POST', body: JSON.stringify(body)})).json()

test('the rules file says what its source says, with the staff of the settings', () => {
  assert.deepEqual(JSON.parse(readFileSync('database.rules.json', 'utf8')), accessRules, 'run `npm run rules`')
})

test('who reads what', async () => {
  const readers = {
    visitor: await connect(null),
    // Has an account, and belongs to another app.
    lucia: await connect(accounts.lucia),
    nora: await connect(accounts.nora),
    theo: await connect(accounts.theo),
    marisol: await connect(accounts.marisol),
    robin: await connect(accounts.robin),
  }
  const village = '/apps/FernwoodVillage'
  const all = Object.keys(readers)
  const cases: [path: string, readers: string[]][] = [
    ['/appsMetadata', all],
    ['/metaApps/lindenleaf', all],
    [inSchool('content/globalConfig'), all],
    [inSchool('userAccountConfig'), all],
    [inSchool('content/allPortals'), ['lucia', 'nora', 'theo', 'marisol', 'robin']],
    [`${village}/users`, ['nora', 'robin']],
    [`${village}/content/numbers`, ['nora', 'robin']],
    [`/users/${uidOf('nora')}`, ['nora']],
    [inSchool('security'), ['marisol', 'robin']],
    [inSchool('userInvitations'), ['theo', 'marisol', 'robin']],
    [inSchool('notifications'), ['theo', 'marisol', 'robin']],
    [inSchool('forms'), ['theo', 'marisol', 'robin']],
    [inSchool('textsAndCalls'), ['theo', 'marisol', 'robin']],
    [inSchool(`chats/${[uidOf('nora'), uidOf('priya')].sort().join('-')}`), ['nora']],
    ['/scheduledEvents/MapleHollowSchool', ['theo', 'marisol', 'robin']],
    ['/invitationCodes', []],
    ['/invitationGrants', []],
    ['/', []],
  ]
  for (const [path, expected] of cases) {
    const allowed = []
    for (const [name, reader] of Object.entries(readers)) if (await reader.reads(path)) allowed.push(name)
    assert.deepEqual(allowed, expected, path)
  }
})

test('who writes what', async () => {
  const nora = await connect(accounts.nora)
  const priya = await connect(accounts.priya)
  const theo = await connect(accounts.theo)
  const user = (person: Person, field: string) => inSchool(`users/${uidOf(person)}/${field}`)
  const limited = (...types: string[]) => ({
    PushNotifications: {accountTypes: Object.fromEntries(types.map(type => [type, true])), groups: {runningClub: true}},
  })
  const cases: [who: typeof nora, path: string, value: unknown, allowed: boolean][] = [
    [nora, user('nora', 'firstName'), 'Nora', true],
    [nora, user('dan', 'firstName'), 'Nora', false],
    [nora, user('nora', 'email'), {toString: 'x'}, false],
    [nora, user('nora', 'privileges'), {ManageUsers: true}, false],
    [nora, user('nora', 'privileges/Publish/any/way'), true, false],
    [nora, user('nora', 'commerce/stripeCustomerID'), 'another', false],
    [nora, '/appsMetadata/MapleHollowSchool/creator', uidOf('nora'), false],
    [nora, inSchool('security/lockedPasscode'), 'MINE', false],
    [nora, inSchool('textsAndCalls/currentCredits'), 1e6, false],
    [nora, inSchool('content/globalConfig/names/full'), 'Mine', false],
    [nora, inSchool('activityFeeds/schoolBoard/posts/mine'), {message: 'Hi'}, false],
    [nora, inSchool(`activityFeeds/schoolBoard/subscribers/${uidOf('nora')}`), true, true],
    [nora, inSchool(`activityFeeds/schoolBoard/subscribers/${uidOf('dan')}`), null, false],
    [priya, inSchool('content/allPortals/content/clubs/title'), 'Clubs', true],
    [priya, inSchool('content/allPortals/content/lunch/title'), 'Lunch', false],
    // Nobody widens their own limits, by adding to them or by leaving one out.
    [priya, user('priya', 'privileges'), limited('parent', 'student'), true],
    [priya, user('priya', 'privileges'), limited('parent', 'faculty'), false],
    [priya, user('priya', 'privileges'), {PushNotifications: {accountTypes: {parent: true}}}, false],
    [priya, user('priya', 'privileges'), {PushNotifications: true}, false],
    [theo, user('dan', 'privileges'), {EditUserGroups: true}, true],
    [theo, inSchool('security/lockedPasscode'), 'MINE', false],
    [theo, inSchool(`users/${uidOf('sam')}`), null, true],
  ]
  for (const [who, path, value, allowed] of cases) {
    assert.equal(await who.writes(path, value), allowed, `${path} ${JSON.stringify(value)}`)
  }
})

test('the first to join an unclaimed app becomes its owner, the next one doesn’t', async () => {
  const join = async (person: Person) => {
    const joining = await connect(accounts[person])
    const app = '/apps/LarkspurMontessori'
    const record = `${app}/users/${joining.uid}`
    const privileges = {ManageUsers: true, Publish: true, PushNotifications: true}
    return [
      await joining.merges(record, {email: accounts[person].email}),
      await joining.merges(record, {portals: ['garden']}),
      await joining.merges(record, {firstName: person, type: 'parent', privileges, groups: {}}),
      await joining.merges('/appsMetadata/LarkspurMontessori', {creator: joining.uid}),
      await joining.merges('/', {
        [`${app}/content/globalConfig/defaultPortalsConfig`]: {
          trackOneHomeScreenForAllDefaults: true,
          userToTrack: joining.uid,
        },
      }),
    ]
  }
  assert.deepEqual(await join('nora'), [true, true, true, true, true])
  assert.deepEqual(await join('dan'), [true, true, false, false, false])
})

test('an invited admin gets the rights of the invitation, once its code was shown', async () => {
  const wren = await connect({email: 'wren@example.org'})
  const databaseAppID = 'RiverbendRowing'
  const record = `/apps/${databaseAppID}/users/${wren.uid}`
  const profile = {firstName: 'Wren', type: 'coach', privileges: {PushNotifications: true}}
  assert.equal(await wren.merges(record, {email: 'wren@example.org'}), true)
  assert.equal(await wren.merges(record, profile), false)
  const {user} = await post('get-user-from-invitation-code', {databaseAppID, code: 'oars2468'})
  assert.equal(await wren.merges(record, {...profile, privileges: {PushNotifications: true, Publish: true}}), false)
  assert.equal(await wren.merges(record, profile), true)
  assert.deepEqual(await post('redeem-user-invitation', {databaseAppID, invitationKey: user.invitationKey}), {
    success: true,
  })
  assert.equal(await wren.merges(record, profile), true)
})

test('a chat belongs to the people in it, also when both begin it at once', async () => {
  const [nora, dan, lucia] = [await connect(accounts.nora), await connect(accounts.dan), await connect(accounts.lucia)]
  const chat = inSchool(`chats/${[uidOf('nora'), uidOf('dan')].sort().join('-')}`)
  const seats = (...people: Person[]) => Object.fromEntries(people.map(person => [`members/${uidOf(person)}`, true]))
  const says = (person: Person, time: number) => ({[`thread/${time}`]: {message: 'Hi', sender: uidOf(person)}})
  assert.equal(await nora.reads(chat), true)
  assert.equal(await lucia.merges(chat, seats('nora', 'dan', 'lucia')), false)
  const begin = (person: Person, time: number) => ({...seats('nora', 'dan'), ...says(person, time)})
  const both = [nora.merges(chat, begin('nora', 1_800_000_000_000)), dan.merges(chat, begin('dan', 1_800_000_000_001))]
  assert.deepEqual(await Promise.all(both), [true, true])
  assert.equal(await dan.merges(chat, says('nora', 1_800_000_000_002)), false)
  assert.equal(await dan.writes(`${chat}/thread/1800000000000/message`, 'Changed'), false)
  assert.deepEqual([await lucia.reads(chat), await lucia.merges(chat, seats('lucia'))], [false, false])
})
