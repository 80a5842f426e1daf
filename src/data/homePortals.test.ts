import {phoneOf} from './testPhones'

const names = (portals: {txtName?: string}[]) => portals.map(({txtName}) => txtName)

test('a home order of an older program is kept, without the screens that are gone', async () => {
  const {Database} = await phoneOf('sam@example.org', 'FernwoodVillage')
  expect(names(await Database.getUserPortals())).toEqual(['Village Hall', 'Useful Links'])
  expect((await Database.fetchAllUserData())?.portals).toEqual(['hall', 'numbers'])
  expect(['{', 'null', '[{"navName":"hall"},{}]'].map(Database.readHomeOrder)).toEqual([[], [], [{navName: 'hall'}]])
})

test('new members start with the screens of their type that still exist', async () => {
  const {Database} = await phoneOf('sam@example.org', 'FernwoodVillage')
  expect(names(await Database.getDefaultPortalMetadata('visitor'))).toEqual(['Village Hall', 'Useful Links'])
  await Database.setDefaultPortals('visitor', ['services', 'gone', 'hall'])
  expect(names(await Database.getDefaultPortalMetadata('visitor'))).toEqual(['Services', 'Village Hall'])
  expect(await Database.getDefaultPortalMetadata('mayor')).toEqual([])
})

test('only the home screen of the member whom the app follows becomes the default', async () => {
  const {Database, Rex, auth} = await phoneOf('dan@example.org', 'RiverbendRowing')
  const follow = (userToTrack?: string) =>
    Rex.setConfig({defaultPortalsConfig: {trackOneHomeScreenForAllDefaults: true, userToTrack}})
  const before = await Database.getAllDefaultPortals()

  follow('somebody else')
  await Database.setUserPortals([{navName: 'crew'}])
  expect(await Database.getAllDefaultPortals()).toEqual(before)

  follow(auth.currentUser?.uid)
  await Database.setUserPortals([{navName: 'crew'}, {navName: 'kit'}])
  await Database.setUserPortals([])
  expect(await Database.getAllDefaultPortals()).toEqual({coach: ['crew', 'kit'], member: ['crew', 'kit']})
  expect(await Database.getUserPortals()).toEqual([])
})
