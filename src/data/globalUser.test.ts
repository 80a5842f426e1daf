import {clientAs} from './testClients'

// The "global user" is what the platform stores about a user, outside of any app. `safelySetGlobalUser` adds the open
// app to it, and the apps that were created on this device.

const ivy = 'ivy@example.org'

test('apps that were joined or created on two devices at the same moment are all stored', async () => {
  const [phone, tablet] = [await clientAs(ivy, 'RiverbendRowing'), await clientAs(ivy, 'OldMillPlayers')]
  phone.storage.set('createdAppIDs', '["BookClub"]')
  tablet.storage.set('createdAppIDs', '["ChessClub"]')
  const [returnedUser] = await Promise.all([
    phone.Database.safelySetGlobalUser({firstName: '', lastName: 'Whitfield-Lee', createdAtTimestamp: 'today'}),
    tablet.Database.safelySetGlobalUser(),
  ])
  expect(returnedUser).toMatchObject({firstName: 'Ivy', lastName: 'Whitfield-Lee', mostRecentApp: 'RiverbendRowing'})
  expect(returnedUser.createdAtTimestamp).not.toBe('today')

  // Waits for the tablet's write: the server answers a read only after the client's earlier writes.
  await tablet.Database.fetchGlobalUser()
  const stored = await phone.Database.fetchGlobalUser()
  expect(stored).toMatchObject({
    firstName: 'Ivy',
    lastName: 'Whitfield-Lee',
    createdAtTimestamp: returnedUser.createdAtTimestamp,
    appsJoined: {MapleHollowSchool: true, RiverbendRowing: true, OldMillPlayers: true},
    appsCreated: {BookClub: true, ChessClub: true},
  })
})

test('changing a user’s data keeps all other fields and apps', async () => {
  const {Database, Firebase} = await clientAs(ivy, 'RiverbendRowing')
  const before = await Database.fetchGlobalUser()
  await Database.setGlobalUser({firstName: 'Yvette', appsJoined: {FernwoodVillage: true}})
  const appsJoined = {...before?.appsJoined, FernwoodVillage: true}
  expect(await Database.fetchGlobalUser()).toEqual({...before, firstName: 'Yvette', appsJoined})
  await Firebase.logoutUser()
  expect(Firebase.getUserID()).toBeUndefined()
})

test('users can remove all apps but the current one from their list', async () => {
  const {Database} = await clientAs('member@example.org')
  await Database.removeJoinedAppIDFromGlobalUser('FernwoodVillage')
  const others = {RiverbendRowing: true, OtterCreekElementary: true}
  expect((await Database.fetchGlobalUser())?.appsJoined).toEqual({MapleHollowSchool: true, ...others})
  expect(await Database.removeAllJoinedAppIDsFromGlobalUser()).toMatchObject({success: true})
  expect((await Database.fetchGlobalUser())?.appsJoined).toEqual({MapleHollowSchool: true})
})
