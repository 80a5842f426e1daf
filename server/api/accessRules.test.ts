import assert from 'node:assert/strict'
import {readFileSync} from 'node:fs'
import {after, before, test} from 'node:test'
import {setLogLevel} from 'firebase/app'
import {createUserWithEmailAndPassword, signInWithEmailAndPassword} from 'firebase/auth'
import {get, ref, serverTimestamp, set, update} from 'firebase/database'
import type {EndpointName} from '#/core/endpoints'
import {platform} from '../../builds/settings.ts'
import {hashOf} from '../database/hash.ts'
import {splitPath} from '../database/keys.ts'
import {Tree, writeOf} from '../database/tree.ts'
import type {Json} from '../records.ts'
import {compileRules} from '../rules/rules.ts'
import demo from '../seeds/demo.ts'
import {rowingCodes} from '../seeds/neighbours.ts'
import {accounts, everyPrivilege, type Person, password, these, uidOf} from '../seeds/people.ts'
import {school} from '../seeds/school.ts'
import {connect, openServer} from '../testClient.ts'
import {isOneOfStaff} from './access/callers.ts'
import {accessRules} from './accessRules.ts'
import {cleanUpAfterRemovedMembers} from './leaving.ts'
import {appID, inSchool, openSchool} from './testSchool.ts'

let server: Awaited<ReturnType<typeof openServer>>
before(async () => {
  setLogLevel('silent')
  server = await openServer({seed: demo})
})
after(() => server.close())

/** The database as this person's app uses it; `null` is a visitor. */
async function openClient(who: {email: string} | null) {
  const {auth, database} = connect(server.origin)
  if (who) {
    const isNew = !Object.values(accounts).some(({email}) => email === who.email)
    await (isNew ? createUserWithEmailAndPassword : signInWithEmailAndPassword)(auth, who.email, password)
  }
  return {
    uid: auth.currentUser?.uid,
    token: () => auth.currentUser?.getIdToken(),
    reads: (path: string) => isPermitted(get(ref(database, path))),
    writes: (path: string, value: unknown) => isPermitted(set(ref(database, path), value)),
    merges: (path: string, changes: object) => isPermitted(update(ref(database, path), changes)),
  }
}

const isPermitted = (attempt: Promise<unknown>) =>
  attempt.then(
    () => true,
    error => {
      assert.match(String(error), /permission.denied/i)
      return false
    },
  )

const post = async (endpoint: string, body: object, token = '') => {
  const headers = {authorization: `Bearer ${token}`}
  return (await fetch(`${server.origin}/api/${endpoint}`, {method: 'POST', headers, body: JSON.stringify(body)})).json()
}

test('database.rules.json is up to date with its source and the staff in the settings', () => {
  assert.deepEqual(JSON.parse(readFileSync('database.rules.json', 'utf8')), accessRules, 'run `npm run rules`')
})

test('without any staff, the rules contain no empty pattern, which the hosted database would refuse', () => {
  const {superAdminUserIDs} = platform
  platform.superAdminUserIDs = []
  const staff = isOneOfStaff('auth.uid')
  platform.superAdminUserIDs = superAdminUserIDs
  // Throws if a pattern contains an empty group.
  compileRules({'.read': staff})
})

test('who may read which paths', async () => {
  const readers = {
    visitor: await openClient(null),
    // A parent, who has also created another app.
    lucia: await openClient(accounts.lucia),
    nora: await openClient(accounts.nora),
    // Edits one screen, and may write to some members.
    priya: await openClient(accounts.priya),
    theo: await openClient(accounts.theo),
    marisol: await openClient(accounts.marisol),
    robin: await openClient(accounts.robin),
  }
  const village = '/apps/FernwoodVillage'
  // Nora pays for this child.
  assert.ok(await readers.theo.writes(inSchool('wfChildren/21/billingUserID'), uidOf('nora')))
  const all = Object.keys(readers)
  const cases: [path: string, readers: string[]][] = [
    ['/appsMetadata', all],
    ['/metaApps/lindenleaf', all],
    [inSchool('content/globalConfig'), all],
    [inSchool('userAccountConfig'), all],
    [inSchool('content/allPortals'), ['lucia', 'nora', 'priya', 'theo', 'marisol', 'robin']],
    [`${village}/users`, []],
    ['/memberCards/FernwoodVillage', ['nora', 'robin']],
    ['/memberRecords/MapleHollowSchool', ['theo', 'marisol', 'robin']],
    ['/memberDetails/MapleHollowSchool', ['theo', 'marisol', 'robin']],
    [inSchool(`users/${uidOf('nora')}`), ['nora']],
    [inSchool(`users/${uidOf('nora')}/notifications/all`), ['nora']],
    [`${village}/content/numbers`, ['nora', 'robin']],
    [`/users/${uidOf('nora')}`, ['nora']],
    [inSchool('security'), ['marisol', 'robin']],
    [inSchool('userInvitations'), ['theo', 'marisol', 'robin']],
    ['/invitationsMailed/MapleHollowSchool', ['theo', 'marisol', 'robin']],
    [inSchool('activityFeeds/schoolBoard'), ['lucia', 'nora', 'priya', 'theo', 'marisol', 'robin']],
    // A closed chat. Only its subscribers, and admins who can add people to it, may see who is in it.
    [inSchool('activityFeeds/parentsChat'), ['lucia', 'nora', 'theo', 'marisol', 'robin']],
    [inSchool('activityFeeds/parentsChat/subscribers'), ['lucia', 'nora', 'theo', 'marisol', 'robin']],
    [inSchool('notifications'), ['priya', 'theo', 'marisol', 'robin']],
    [inSchool('forms'), ['theo', 'marisol', 'robin']],
    // Contains families' phone numbers.
    [inSchool('textsAndCalls'), ['theo', 'marisol', 'robin']],
    [inSchool(`chats/${[uidOf('nora'), uidOf('priya')].sort().join('-')}`), ['nora', 'priya']],
    // Nora and Theo have no chat. Only they can see that. Otherwise, others could find out who chats with whom.
    [inSchool(`chats/${[uidOf('nora'), uidOf('theo')].sort().join('-')}`), ['nora', 'theo']],
    ['/scheduledEvents/MapleHollowSchool', ['priya', 'theo', 'marisol', 'robin']],
    [inSchool('wfChildren'), ['theo', 'marisol', 'robin']],
    [inSchool('wfChildren/21'), ['nora', 'theo', 'marisol', 'robin']],
    ['/invitationCodes', []],
    ['/opened', []],
    ['/appMakers', []],
    ['/wrenfield', []],
    ['/schoolLinks', []],
    ['/schoolSignIns', []],
    ['/pushTokens', []],
    ['/connectedAccounts', []],
    ['/processorKey', []],
    ['/', []],
  ]
  for (const [path, expected] of cases) {
    const allowed = []
    for (const [name, reader] of Object.entries(readers)) if (await reader.reads(path)) allowed.push(name)
    assert.deepEqual(allowed, expected, path)
  }
})

test('who may write which values', async () => {
  const nora = await openClient(accounts.nora)
  const priya = await openClient(accounts.priya)
  const theo = await openClient(accounts.theo)
  const marisol = await openClient(accounts.marisol)
  const dan = await openClient(accounts.dan)
  const sam = await openClient(accounts.sam)
  const lucia = await openClient(accounts.lucia)
  const newApp = await post('create-new-app', {name: 'Chess Club'})
  const inNewApp = (person: Person, field: string) => `/apps/${newApp.appID}/users/${uidOf(person)}/${field}`
  // Here, the creator of the new app proves that they know its secret.
  const shownSecret = (person: Person) => `/appMakers/${newApp.appID}/shown/${uidOf(person)}`
  const newAppCreator = `/appsMetadata/${newApp.appID}/creator`
  // Gives all new members the home screen of this person.
  const homeScreenFrom = (person: Person) => ({trackOneHomeScreenForAllDefaults: true, userToTrack: uidOf(person)})
  const [firstPost] = Object.keys(school.activityFeeds.schoolBoard.posts)
  const like = inSchool(`activityFeeds/schoolBoard/posts/${firstPost}/likes/${uidOf('sam')}`)
  const [closedPost] = Object.keys(school.activityFeeds.parentsChat.posts)
  const closedLike = (person: Person) =>
    inSchool(`activityFeeds/parentsChat/posts/${closedPost}/likes/${uidOf(person)}`)
  const rowingInvitation = `/apps/RiverbendRowing/userInvitations/users/${rowingCodes.OARS2468}`
  const directChat = inSchool(`chats/${[uidOf('sam'), uidOf('dan')].sort().join('-')}`)
  const endless = 'x'.repeat(20_000)
  const phoneRecord = (person: Person, secret = 'secret') => {
    const uid = uidOf(person)
    return {uid, secret, proof: secret + uid, at: serverTimestamp()}
  }
  const signedOutPhone = {...phoneRecord('dan'), proof: 'secret', isSignedOut: true}
  const [now, day] = [Date.now(), 24 * 3600_000]
  const user = (person: Person, field: string) => inSchool(`users/${uidOf(person)}/${field}`)
  const detailsOf = (person: Person) => `/memberDetails/MapleHollowSchool/${uidOf(person)}`
  const limitedPrivilege = (...types: string[]) => ({
    PushNotifications: {accountTypes: Object.fromEntries(types.map(type => [type, true])), groups: {runningClub: true}},
  })
  const parentsChat = (person: Person) => inSchool(`activityFeeds/parentsChat/subscribers/${uidOf(person)}`)
  // The order matters: later cases depend on what earlier ones have written.
  const cases: [who: typeof nora, path: string, value: unknown, allowed: boolean][] = [
    [nora, user('nora', 'firstName'), 'Nora', true],
    [nora, user('dan', 'firstName'), 'Nora', false],
    // Admins see these fields as text and as a date. Converting a map with a `toString` field would throw an error.
    [nora, user('nora', 'lastName'), {toString: 'x'}, false],
    [nora, user('nora', 'lastViewedRootAtTimestamp'), {toString: 'x'}, false],
    [nora, `${detailsOf('nora')}/internalAdminNote`, 'Pays early', false],
    [theo, `${detailsOf('nora')}/internalAdminNote`, 'Pays on time', true],
    [theo, `${detailsOf('nora')}/privileges`, everyPrivilege, false],
    [nora, user('nora', 'privileges'), {ManageUsers: true}, false],
    [nora, user('nora', 'privileges/Publish/any/way'), true, false],
    [nora, user('nora', 'privileges'), 'any', false],
    [nora, user('nora', 'commerce/stripeCustomerID'), 'another', false],
    [nora, '/appsMetadata/MapleHollowSchool/creator', uidOf('nora'), false],
    [nora, inSchool('security/lockedPasscode'), 'MINE', false],
    [nora, inSchool('textsAndCalls/currentCredits'), 1e6, false],
    [nora, inSchool('content/globalConfig/names/full'), 'Mine', false],
    [nora, inSchool('activityFeeds/schoolBoard/posts/mine'), {message: 'Hi'}, false],
    [nora, inSchool(`activityFeeds/schoolBoard/subscribers/${uidOf('nora')}`), true, true],
    [nora, inSchool(`activityFeeds/schoolBoard/subscribers/${uidOf('dan')}`), null, false],
    // Members can leave a closed chat, but only its admins can add them again.
    [nora, parentsChat('nora'), null, true],
    [nora, parentsChat('nora'), true, false],
    [dan, parentsChat('nora'), true, false],
    [theo, parentsChat('nora'), true, true],
    [nora, parentsChat('nora'), true, true],
    // Only teachers can subscribe to a feed for teachers. Parents can't get around that by removing their account type.
    [marisol, inSchool('content/allPortals/metadata/board/allowedAccountTypes'), {faculty: true}, true],
    [dan, inSchool(`activityFeeds/schoolBoard/subscribers/${uidOf('dan')}`), null, true],
    [dan, inSchool(`activityFeeds/schoolBoard/subscribers/${uidOf('dan')}`), true, false],
    [dan, user('dan', 'type'), null, true],
    [dan, inSchool(`activityFeeds/schoolBoard/subscribers/${uidOf('dan')}`), true, false],
    [dan, user('dan', 'type'), 'parent', true],
    [priya, inSchool(`activityFeeds/schoolBoard/subscribers/${uidOf('priya')}`), true, true],
    [marisol, inSchool('content/allPortals/metadata/board/allowedAccountTypes'), null, true],
    // People who aren't in a closed chat can't add likes there.
    [lucia, closedLike('lucia'), true, true],
    [priya, closedLike('priya'), true, false],
    [priya, inSchool('content/allPortals/content/clubs/title'), 'Clubs', true],
    [priya, inSchool('content/allPortals/content/lunch/title'), 'Lunch', false],
    // A feed belongs to the first screen that shows it. The editors of another screen can't show it there.
    [marisol, inSchool('content/allPortals/content/news'), {activityFeed: 'newsBoard'}, true],
    [priya, inSchool('content/allPortals/content/clubs/activityFeed'), 'newsBoard', false],
    // Priya may notify only some members. She can't add an account type to these limits, or remove a limit.
    [priya, user('priya', 'privileges'), limitedPrivilege('parent', 'student'), true],
    [priya, user('priya', 'privileges'), limitedPrivilege('parent', 'faculty'), false],
    [priya, user('priya', 'privileges'), {PushNotifications: {accountTypes: {parent: true}}}, false],
    [priya, user('priya', 'privileges'), {PushNotifications: true}, false],
    [priya, user('priya', 'privileges/PushNotifications'), {accountTypes: false, groups: false}, false],
    [theo, user('dan', 'privileges'), {GlobalConfig: true}, true],
    // Admins who manage members can't write messages in other people's names.
    [theo, user('dan', 'notifications/all/mine'), {title: 'Marisol Keane', body: 'No school today'}, false],
    [dan, inSchool('content/globalConfig/names/nickname'), 'Maple', true],
    [dan, inSchool('content/globalConfig/defaultPortalsConfig'), homeScreenFrom('dan'), false],
    [theo, inSchool('security/lockedPasscode'), 'MINE', false],
    // Everybody can read the id of a new app, but only the person who created it knows its secret.
    [nora, inNewApp('nora', 'email'), accounts.nora.email, true],
    [nora, inNewApp('nora', 'privileges'), {ManageUsers: true}, false],
    [nora, newAppCreator, uidOf('nora'), false],
    [nora, shownSecret('nora'), 'a guess', false],
    [dan, shownSecret('dan'), newApp.makerSecret, true],
    [dan, inNewApp('dan', 'email'), accounts.dan.email, true],
    // Nobody can get privileges before the app has an owner.
    [dan, inNewApp('dan', 'privileges'), {ManageUsers: true}, false],
    [dan, newAppCreator, uidOf('dan'), true],
    [dan, inNewApp('dan', 'privileges'), {ManageUsers: true}, true],
    // The type and the length of these values are checked.
    [sam, like, endless, false],
    [sam, like, true, true],
    [nora, user('nora', 'type'), endless, false],
    [nora, user('nora', 'children'), endless, false],
    [nora, user('nora', 'notifications/all/mine'), {title: endless}, false],
    [nora, inSchool(`activityFeeds/schoolBoard/subscribers/${uidOf('nora')}`), endless, false],
    // Nobody can use somebody else's e-mail address.
    [nora, user('nora', 'email'), accounts.dan.email, false],
    [nora, user('nora', 'email'), 'Member@Example.org', true],
    // Only the phone itself knows the secret that is needed to assign it to another user.
    [nora, '/pushTokens/phone', phoneRecord('nora'), true],
    [dan, '/pushTokens/phone', phoneRecord('dan', 'a guess'), false],
    [dan, '/pushTokens/phone/uid', uidOf('dan'), false],
    [dan, '/pushTokens/phone/isSignedOut', true, false],
    [dan, '/pushTokens/phone', phoneRecord('dan'), true],
    // A phone can report later that its user has signed out, but can't change anything else.
    [nora, '/pushTokens/phone', {...signedOutPhone, proof: 'a guess'}, false],
    [nora, '/pushTokens/phone', {...signedOutPhone, isSignedOut: null}, false],
    [nora, '/pushTokens/phone', {...signedOutPhone, uid: uidOf('sam')}, false],
    [nora, '/pushTokens/phone', signedOutPhone, true],
    [nora, '/pushTokens/phone/secret', 'of another phone', false],
    [nora, '/pushTokens/phone/uid', uidOf('nora'), false],
    [nora, user('nora', 'notifications/all'), endless, false],
    // The person who starts a direct chat can't lock the other one out.
    [sam, directChat, {members: these('sam')}, false],
    [sam, directChat, {members: these('sam', 'dan'), thread: endless}, false],
    [sam, directChat, {members: these('sam', 'dan'), thread: {[now]: {message: endless, sender: uidOf('sam')}}}, false],
    [sam, directChat, {members: these('sam', 'dan'), thread: {[now]: {message: 'Hi', sender: uidOf('sam')}}}, true],
    [sam, `${directChat}/thread/${now + 1}`, {sender: uidOf('sam')}, false],
    [sam, `${directChat}/thread/${now + 1}`, {message: 'Hi', sender: uidOf('sam'), more: 'Hi'}, false],
    // These fields contain keys of records that the other member's phone reads. That would fail for an invalid key.
    [sam, `${directChat}/notification`, 'no.name', false],
    [sam, `${directChat}/userNotificationKey`, 'no/name', false],
    [sam, `${directChat}/userNotificationKey`, '-Nxy_1', true],
    // Messages can't be inserted before those that others have read, or far in the future.
    [sam, `${directChat}/thread/${now - 2 * day}`, {message: 'Hi', sender: uidOf('sam')}, false],
    [sam, `${directChat}/thread/${now + 2 * day}`, {message: 'Hi', sender: uidOf('sam')}, false],
    [sam, `${directChat}/thread/${now}x`, {message: 'Hi', sender: uidOf('sam')}, false],
    // One invalid value would leave everybody's home screen empty.
    [theo, inSchool('content/bannerMessage'), {active: 'yes', textItem: {type: 'text', text: {a: 1}}}, false],
    [theo, inSchool('content/bannerMessage'), {active: 'yes', textItem: {type: 'text', text: 'Fair!'}}, true],
    [marisol, inSchool('content/globalConfig/names/full'), {a: 1}, false],
    [marisol, inSchool('content/globalConfig/colors/navbar'), '#24', false],
    [marisol, inSchool('content/globalConfig/colors/navbar'), '#245a9d', true],
    [marisol, inSchool('content/globalConfig'), 'Mine', false],
    [marisol, inSchool('content/globalConfig'), null, false],
    [marisol, inSchool('content/defaultPortals'), 'Mine', false],
    [marisol, inSchool('userAccountConfig/accountTypes'), 'Mine', false],
    [marisol, inSchool('userGroups'), 'Mine', false],
    [marisol, inSchool('userGroups/all/choir/name'), {a: 1}, false],
    [theo, inSchool('userAccountConfig/fields/year'), {title: {a: 1}}, false],
    [theo, inSchool('userAccountConfig/fields/year'), {title: 'Since when?', required: false}, true],
    [marisol, inSchool('content/allPortals/metadata/clubs'), endless, false],
    [priya, inSchool('content/allPortals/content/clubs/text'), 'x'.repeat(1_100_000), false],
    // An invalid passcode would make the server fail for everybody who tries to join.
    [marisol, inSchool('security/lockedPasscode'), {a: 1}, false],
    [marisol, inSchool('security/accountTypes/faculty/lockedPasscode'), {a: 1}, false],
    [marisol, inSchool('content/globalConfig/termsOfServiceLink'), {a: 1}, false],
    // Only staff can turn these features on and off. Admins can't remove the settings either.
    [marisol, inSchool('content/globalConfig/commerceEnabled'), true, false],
    [marisol, inSchool('content/globalConfig/granularSecurityEnabled'), false, false],
    [marisol, inSchool('content/globalConfig/granularSecurityEnabled'), null, false],
    // An invalid invitation would keep the club from sending notifications. A removed one can't be restored.
    [dan, `${rowingInvitation}/email`, {a: 1}, false],
    [dan, `${rowingInvitation}/phoneNumber`, {a: 1}, false],
    [dan, `${rowingInvitation}/phoneNumber`, '555-0199', true],
    [dan, '/apps/RiverbendRowing/userInvitations/users/gone/email', 'wren@example.com', false],
    // People who had a screen or an account type open while it was deleted can't restore a part of it.
    [marisol, inSchool('content/allPortals/metadata/gone/iconURL'), 'https://example.org/bus.png', false],
    [marisol, inSchool('content/allPortals/metadata/gone/txtName'), 'Buses', false],
    [marisol, inSchool('content/allPortals/metadata/bus/txtName'), 'Buses', true],
    [marisol, inSchool('userAccountConfig/accountTypes/gone/title'), 'Alumni', false],
    [marisol, inSchool('userAccountConfig/accountTypes/gone/defaultPortals'), ['lunch'], false],
    [marisol, inSchool('userAccountConfig/accountTypes/student/title'), 'Pupil', true],
    // Admins can't make somebody a member, whichever e-mail address they enter.
    [theo, user('ellis', 'email'), accounts.ellis.email, false],
    [theo, user('ellis', 'email'), accounts.theo.email, false],
    // Removed members can't write anything until they join again.
    [theo, inSchool(`users/${uidOf('sam')}`), null, true],
    [sam, user('sam', 'lastViewedRootAtTimestamp'), 'now', false],
    [sam, `${directChat}/thread/${now + 1}`, {message: 'Still here', sender: uidOf('sam')}, false],
    // Admins with an outdated list can't store settings for a removed member, who would get them on joining again.
    [theo, inSchool(`content/allPortals/admins/clubs/editors/${uidOf('sam')}`), true, false],
    [theo, parentsChat('sam'), true, false],
    [theo, inSchool(`content/allPortals/admins/clubs/editors/${uidOf('dan')}`), true, true],
    // After joining again, former members have no subscriptions and no closed chats, but still have their direct chats.
    [sam, user('sam', 'email'), accounts.sam.email, true],
    [sam, parentsChat('sam'), true, false],
    [sam, `${directChat}/thread/${now + 2}`, {message: 'Back again', sender: uidOf('sam')}, true],
    [marisol, inSchool('content/globalConfig/defaultPortalsConfig'), homeScreenFrom('marisol'), true],
    // Dan has the privilege for the app's settings, but it isn't enough to remove this setting.
    [dan, inSchool('content/globalConfig/defaultPortalsConfig'), null, false],
    // When the app's owner is removed, she loses all rights, and another admin becomes the owner.
    [theo, inSchool(`users/${uidOf('marisol')}`), null, true],
    [marisol, inSchool('content/defaultPortals/parent'), ['lunch'], false],
    [marisol, inSchool('content/globalConfig/defaultPortalsConfig'), homeScreenFrom('marisol'), false],
    [marisol, user('marisol', 'email'), accounts.marisol.email, true],
    // Members can't remove their own e-mail address, which would hide them from the member list.
    [marisol, user('marisol', 'email'), null, false],
    // After joining again, she is an ordinary member: Theo owns the app now.
    [marisol, user('marisol', 'privileges'), everyPrivilege, false],
    [marisol, '/appsMetadata/MapleHollowSchool/creator', uidOf('marisol'), false],
    [theo, user('theo', 'privileges'), everyPrivilege, true],
    // Every visitor loads the names of all apps, so they must be texts.
    [theo, '/appsMetadata/MapleHollowSchool/name', {text: 'Maple Hollow'}, false],
  ]
  for (const [who, path, value, allowed] of cases) {
    assert.equal(await who.writes(path, value), allowed, `${path} ${JSON.stringify(value)}`)
  }
})

test('members can add themselves to a sign-up list with free places, or remove themselves, and change nothing else', () => {
  const {mayWrite} = compileRules(accessRules.rules ?? null)
  const choice = '/apps/school/content/dynamicForms/visit/times/0'
  const list = `${choice}/users`
  const cases: [stored: string | null, next: string | null, may: boolean, otherFields?: Record<string, Json>][] = [
    [null, '["nora"]', true],
    // This choice was deleted. Adding a member must not restore it without its name.
    [null, '["nora"]', false, {name: null}],
    ['[]', '["nora"]', true],
    ['', '["nora"]', true],
    ['[]', '[,"nora"]', false],
    ['["dan"]', '["dan","nora"]', true],
    ['["dan"]', '["dan","nora"]', true, {maxUsers: 0}],
    ['["dan"]', '["dan","nora"]', true, {maxUsers: 2}],
    ['["dan"]', '["dan","nora"]', false, {maxUsers: 1}],
    ['["nora"]', '["nora","nora"]', false],
    ['["dan"]', '["nora"]', false],
    ['["dan"]', '["dan","eve"]', false],
    ['["nora"]', '[]', true],
    ['["nora","dan"]', '["dan"]', true],
    ['["dan","nora","eve"]', '["dan","eve"]', true],
    // Somebody who has two places may give one back.
    ['["nora","dan","nora"]', '["nora","dan"]', true],
    ['["dan","nora","eve"]', '["dan"]', false],
    ['["dan","nora","eve"]', '["eve","dan"]', false],
    ['["dan","eve","nora","nora"]', '["dan""eve","nora"]', false],
    ['["dan"]', '[]', false],
    ['["nora"]', null, false],
  ]
  for (const [stored, next, may, otherFields] of cases) {
    const tree = new Tree()
    const record = {name: 'Monday', users: stored, ...otherFields}
    tree.update({'/apps/school/users/nora/email': 'nora@example.org', [choice]: record})
    const writes = [writeOf(splitPath(list), next)]
    const isAllowed = mayWrite({uid: 'nora', email: '', claims: {}}, tree.root, tree.with(writes), writes, 0)
    assert.equal(isAllowed, may, `${stored} to ${next}`)
  }
})

test('the editor of one screen can change neither the feed of another one nor everybody’s home screen', () => {
  const {mayWrite} = compileRules(accessRules.rules ?? null)
  const clubs = (part: string) => `/apps/school/content/allPortals/${part}/clubs`
  const cases: [path: string, value: Json, may: boolean][] = [
    [clubs('content'), {title: 'Clubs', activityFeed: 'clubsBoard'}, true],
    [clubs('content'), {title: 'Clubs', activityFeed: '-NewFeed_1'}, true],
    [clubs('content'), {title: 'Clubs', activityFeed: 'board'}, false],
    [clubs('content'), {activityFeed: 'no/feed'}, false],
    [clubs('metadata'), {txtName: 'Clubs', icon: 'people', allowedAccountTypes: {parent: true}}, true],
    [clubs('metadata'), {txtName: 'Clubs', icon: 'x'.repeat(1_000_000)}, false],
    [clubs('metadata'), null, false],
  ]
  for (const [path, value, may] of cases) {
    const tree = new Tree()
    tree.update({
      '/apps/school/users/nora/email': 'nora@example.org',
      '/apps/school/content/allPortals/admins/clubs/editors/nora': true,
      '/feedScreens/school': {clubsBoard: 'clubs', board: 'news'},
      [clubs('metadata')]: {txtName: 'Our clubs'},
    })
    const writes = [writeOf(splitPath(path), value)]
    const allowed = mayWrite({uid: 'nora', email: '', claims: {}}, tree.root, tree.with(writes), writes, 0)
    assert.equal(allowed, may, JSON.stringify(value).slice(0, 100))
  }
})

test('a code unlocks a private app or a locked account type as long as it is valid', async () => {
  const {mayWrite} = compileRules(accessRules.rules ?? null)
  const passcode = (entered: string) =>
    ['try-to-unlock-app', {databaseAppID: 'OldMillPlayers', passcode: entered}] as const
  const teachersCode = ['try-to-unlock-accountType', {accountType: 'faculty', passcode: 'chalk'}] as const
  const invitationCode = ['get-user-from-invitation-code', {code: 'IVY'}] as const
  const oldMill = (path: string) => `/apps/OldMillPlayers/${path}`
  const joinPlayers = (person: Person) => ({[oldMill(`users/${uidOf(person)}/email`)]: accounts[person].email})
  const becomeTeacher = {[inSchool(`users/${uidOf('nora')}/type`)]: 'faculty'}
  const ivysRecord = (field: string) => inSchool(`users/${uidOf('ivy')}/${field}`)
  const joinAsTeacher = {[ivysRecord('email')]: accounts.ivy.email, [ivysRecord('type')]: 'faculty'}
  type CodeRequest = readonly [endpoint: EndpointName, fields: Record<string, unknown>] | null
  const ivysInvitation = (field: string) => inSchool(`userInvitations/users/ivy${field}`)
  type Case = [
    who: Person,
    codeRequest: CodeRequest,
    changes: Record<string, Json>,
    may: boolean,
    meanwhile?: Record<string, Json>,
  ]
  const cases: Case[] = [
    ['nora', null, joinPlayers('nora'), false],
    ['nora', passcode('candle'), joinPlayers('nora'), false],
    ['nora', passcode('curtain'), joinPlayers('nora'), true],
    // Removed members need a code again, and the old passcode no longer works after a change.
    ['nora', passcode('curtain'), joinPlayers('nora'), false, {[oldMill(`users/${uidOf('nora')}`)]: null}],
    ['nora', passcode('curtain'), joinPlayers('nora'), false, {[oldMill('security/lockedPasscode')]: 'CANDLE'}],
    ['nora', passcode('curtain'), joinPlayers('dan'), false],
    // People can also enter the code of an invitation as the passcode.
    ['nora', passcode('mill'), joinPlayers('nora'), true],
    ['nora', null, becomeTeacher, false],
    ['nora', teachersCode, becomeTeacher, true],
    ['nora', teachersCode, becomeTeacher, false, {[inSchool('security/accountTypes/faculty/lockedPasscode')]: 'SLATE'}],
    // Theo manages the members, so he may choose any account type for Nora.
    ['theo', null, becomeTeacher, true],
    ['ivy', null, joinAsTeacher, false],
    ['ivy', invitationCode, joinAsTeacher, true],
    // An invitation that was withdrawn or corrected before the person joined no longer counts.
    ['ivy', invitationCode, joinAsTeacher, false, {[ivysInvitation('')]: null}],
    ['ivy', invitationCode, joinAsTeacher, false, {[ivysInvitation('/email')]: 'right@example.org'}],
    ['ivy', invitationCode, joinAsTeacher, false, {[ivysInvitation('/type')]: 'parent'}],
    ['nora', passcode('mill'), joinPlayers('nora'), false, {[oldMill('userInvitations/users/new')]: null}],
    // For a person with another e-mail address, the code unlocks the app but no account type.
    ['nora', invitationCode, becomeTeacher, false],
    // The privileges in an invitation are granted by the server. The invited person can't write them.
    ['ivy', invitationCode, {...joinAsTeacher, [ivysRecord('privileges')]: {Publish: true}}, false],
  ]
  for (const [who, codeRequest, changes, may, meanwhile = {}] of cases) {
    const {records, sendRequest, context} = openSchool()
    records.update({
      [inSchool(`users/${uidOf('ivy')}`)]: null,
      [ivysInvitation('')]: {email: accounts.ivy.email, type: 'faculty', privileges: {Publish: true}},
      [`/invitationCodes/${appID}/IVY`]: 'ivy',
      '/apps/OldMillPlayers/userInvitations/users/new': {email: 'new@example.org'},
      '/invitationCodes/OldMillPlayers/MILL': 'new',
    })
    if (codeRequest) await sendRequest(who, ...codeRequest)
    records.triggers.add((writes, before) => cleanUpAfterRemovedMembers(records, writes, before))
    records.update(meanwhile)
    const {uid, email} = accounts[who]
    const writes = Object.entries(changes).map(([path, value]) => writeOf(splitPath(path), value))
    const now = context.now().getTime()
    const allowed = mayWrite({uid, email, claims: {email}}, records.root, records.with(writes), writes, now)
    assert.equal(allowed, may, `${who} ${JSON.stringify([codeRequest, changes])}`)
  }
})

test('a transaction doesn’t reveal whether a secret was guessed correctly', async () => {
  // A transaction contains the hash of the value that the client has read. An attacker could send the hash of a guess
  // instead. The client library can't do that, so this test writes the messages itself: `socket.ts` explains them.
  const socket = new WebSocket(`${server.origin.replace('http', 'ws')}/.ws?v=5`)
  const answers: string[] = []
  await new Promise<void>(done => {
    socket.onmessage = ({data}) => {
      const {t, d} = JSON.parse(data)
      if (t === 'd') answers.push(d.b.s)
      if (answers.length === 2) done()
    }
    socket.onopen = () => {
      for (const [r, guess] of ['CURTAIN', 'CANDLE'].entries()) {
        const b = {p: '/apps/OldMillPlayers/security/lockedPasscode', d: 'MINE', h: hashOf(guess)}
        socket.send(JSON.stringify({t: 'd', d: {r, a: 'p', b}}))
      }
    }
  })
  socket.close()
  assert.deepEqual(answers, ['permission_denied', 'permission_denied'])
})

test('only the first person to join an unclaimed app becomes its owner and gets privileges', async () => {
  const join = async (person: Person) => {
    const joining = await openClient(accounts[person])
    const app = '/apps/LarkspurMontessori'
    const record = `${app}/users/${joining.uid}`
    const profile = {firstName: person, type: 'parent', privileges: {ManageUsers: true, Publish: true}, groups: {}}
    return [
      await joining.merges(record, {email: accounts[person].email}),
      await joining.merges(record, {portals: ['garden']}),
      // Contains privileges, which nobody can have before the app has an owner.
      await joining.merges(record, profile),
      await joining.merges('/appsMetadata/LarkspurMontessori', {creator: joining.uid}),
      await joining.merges(record, profile),
      await joining.merges('/', {
        [`${app}/content/globalConfig/defaultPortalsConfig`]: {
          trackOneHomeScreenForAllDefaults: true,
          userToTrack: joining.uid,
        },
      }),
    ]
  }
  assert.deepEqual(await join('nora'), [true, true, false, true, true, true])
  assert.deepEqual(await join('dan'), [true, true, false, false, false, false])
})

test('if staff publish the apps of an edition themselves, admins can only unpublish theirs', async () => {
  const [staff, priya] = [await openClient(accounts.robin), await openClient(accounts.priya)]
  // The edition that contains Priya's app.
  await staff.writes('/metaApps/rirurivi12/appCreation/publishingDisabled', true)
  const isPublic = '/appsMetadata/OtterCreekElementary/public'
  assert.deepEqual([await priya.writes(isPublic, false), await priya.writes(isPublic, true)], [true, false])
  assert.equal(await staff.writes(isPublic, true), true)
})

test('an invited admin gets exactly the privileges of the invitation, after showing its code while signed in', async () => {
  const databaseAppID = 'RiverbendRowing'
  const showCode = {databaseAppID, code: 'oars2468'}
  await post('get-user-from-invitation-code', showCode)
  const wren = await openClient({email: 'wren@example.org'})
  const record = `/apps/${databaseAppID}/users/${wren.uid}`
  const writes = (privileges: object) => wren.merges(record, {privileges})
  assert.equal(await wren.merges(record, {email: 'wren@example.org'}), true)
  assert.equal(await writes({PushNotifications: true}), false)
  await post('get-user-from-invitation-code', showCode, await wren.token())
  // Only admins can read this, for instance with the privilege `PushNotifications`.
  const mayNotify = () => wren.reads(`/scheduledEvents/${databaseAppID}`)
  assert.equal(await mayNotify(), false)
  // Once the profile is stored, the server adds the privileges of the invitation.
  await wren.merges(record, {firstName: 'Wren'})
  assert.deepEqual([await mayNotify(), await writes({Publish: true})], [true, false])
})

test('only its members can use a direct chat, which both may start at the same time', async () => {
  const [nora, dan, lucia] = [
    await openClient(accounts.nora),
    await openClient(accounts.dan),
    await openClient(accounts.lucia),
  ]
  const chat = inSchool(`chats/${[uidOf('nora'), uidOf('dan')].sort().join('-')}`)
  const membersFields = (...people: Person[]) =>
    Object.fromEntries(people.map(person => [`members/${uidOf(person)}`, true]))
  const newMessage = (person: Person, time: number) => ({[`thread/${time}`]: {message: 'Hi', sender: uidOf(person)}})
  assert.equal(await nora.reads(chat), true)
  assert.equal(await lucia.merges(chat, membersFields('nora', 'dan', 'lucia')), false)
  const begin = (person: Person, time: number) => ({...membersFields('nora', 'dan'), ...newMessage(person, time)})
  const now = Date.now()
  const both = [nora.merges(chat, begin('nora', now)), dan.merges(chat, begin('dan', now + 1))]
  assert.deepEqual(await Promise.all(both), [true, true])
  assert.equal(await dan.merges(chat, newMessage('nora', now + 2)), false)
  assert.equal(await dan.writes(`${chat}/thread/${now}/message`, 'Changed'), false)
  assert.deepEqual([await lucia.reads(chat), await lucia.merges(chat, membersFields('lucia'))], [false, false])
})
