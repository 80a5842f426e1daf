import {FirebaseError} from 'firebase/app'
import {clientAs} from '#/data/testClients'
import {logIn} from './logIn'

jest.mock('expo-crypto', () => ({getRandomValues: jest.requireActual('node:crypto').randomFillSync}))

const password = 'maplehollow'
const otterCreek = 'OtterCreekElementary'

test.each([
  ['a member', {email: 'Member@example.org'}, 'MapleHollowSchool', {screen: 'root'}],
  ['a user who hasn’t joined the app', {email: 'ivy@example.org'}, otterCreek, {screen: 'welcome'}],
  [
    'a wrong password',
    {email: 'ivy@example.org', password: 'wrong'},
    otterCreek,
    {failure: {title: 'Login failed 😕'}},
  ],
  ['a member who signs in at the school', {email: 'priya@example.org', isPartner: true}, otterCreek, {screen: 'root'}],
  [
    'a new teacher',
    {email: 'hana@example.org', isPartner: true},
    otterCreek,
    {screen: 'signup', params: {fullName: 'Hana Sato', accountType: {key: 'faculty'}}},
  ],
  [
    'a user whose role at the school belongs to no account type',
    {email: 'milo@example.org', isPartner: true},
    otterCreek,
    {screen: 'pickAccountType', params: {userInvitation: {wfIDs: {wfUserID: 83, signedInWithWF: true}}}},
  ],
  [
    'a wrong password at the school',
    {email: 'hana@example.org', password: 'wrong', isPartner: true},
    otterCreek,
    {failure: {message: expect.stringMatching(/^Wrenfield knows no account/)}},
  ],
])('the outcome of logging in: %s', async (_, person, appID, outcome) => {
  const phone = await clientAs(null, appID)
  expect(await logIn({password, ...person}, phone)).toMatchObject(outcome)
})

test('after too many attempts, an alert says to wait, instead of blaming the password', async () => {
  const phone = await clientAs(null)
  const refusal = new FirebaseError('auth/too-many-requests', 'Firebase: Error (auth/too-many-requests).')
  const Firebase = {...phone.Firebase, signIn: () => Promise.reject(refusal)}
  const outcome = await logIn({email: 'member@example.org', password}, {...phone, Firebase})
  expect(outcome).toMatchObject({failure: {message: expect.stringMatching(/wait a few minutes/)}})
})

test('if all screens on a member’s home screen were deleted, an older stored home screen is restored', async () => {
  const {Database} = await clientAs('sam@example.org', 'FernwoodVillage')
  await Database.setUserPortals([{navName: 'gone'}])
  const phone = await clientAs(null, 'FernwoodVillage')
  await logIn({email: 'sam@example.org', password}, phone)
  // The demo data has these screens in `homeOrder`, the older format. The deleted screen "gone" is stored again, too,
  // but home screens never show it.
  expect((await Database.fetchAllUserData())?.portals).toEqual(['hall', 'gone', 'numbers'])
})
