import {phoneOf} from '#/data/testPhones'
import {logIn} from './logIn'

jest.mock('expo-crypto', () => ({getRandomValues: jest.requireActual('node:crypto').randomFillSync}))

const password = 'maplehollow'
const otterCreek = 'OtterCreekElementary'

test.each([
  ['a member', {email: 'Member@example.org'}, 'MapleHollowSchool', {screen: 'root'}],
  ['who has yet to join', {email: 'ivy@example.org'}, otterCreek, {screen: 'welcome'}],
  [
    'a wrong password',
    {email: 'ivy@example.org', password: 'wrong'},
    otterCreek,
    {failure: {title: 'Login failed 😕'}},
  ],
  ['a member by way of the school', {email: 'priya@example.org', isPartner: true}, otterCreek, {screen: 'root'}],
  [
    'a new teacher',
    {email: 'hana@example.org', isPartner: true},
    otterCreek,
    {screen: 'signup', params: {fullName: 'Hana Sato', accountType: {key: 'faculty'}}},
  ],
  [
    'somebody with another role',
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
])('where %s comes by logging in', async (_, person, appID, outcome) => {
  const phone = await phoneOf(null, appID)
  expect(await logIn({password, ...person}, phone)).toMatchObject(outcome)
})

test('a member whose screens are all gone gets back those that an older program kept', async () => {
  const {Database} = await phoneOf('sam@example.org', 'FernwoodVillage')
  await Database.setUserPortals([{navName: 'gone'}])
  const phone = await phoneOf(null, 'FernwoodVillage')
  await logIn({email: 'sam@example.org', password}, phone)
  expect((await Database.fetchAllUserData())?.portals).toEqual(['hall', 'gone', 'numbers'])
})
