import {clientAs} from './testClients'

const names = (portals: {txtName?: string}[]) => portals.map(({txtName}) => txtName)

test('a home screen that an older version stored is still shown, without deleted screens', async () => {
  const {Database} = await clientAs('sam@example.org', 'FernwoodVillage')
  expect(names(await Database.getUserPortals())).toEqual(['Village Hall', 'Useful Links'])
  expect((await Database.fetchAllUserData())?.portals).toEqual(['hall', 'numbers'])
  expect(['{', 'null', '[{"navName":"hall"},{}]'].map(Database.readHomeOrder)).toEqual([[], [], [{navName: 'hall'}]])
})

test('new members start with the default screens of their account type, without deleted screens', async () => {
  const {Database} = await clientAs('sam@example.org', 'FernwoodVillage')
  expect(names(await Database.getDefaultPortalMetadata('visitor'))).toEqual([
    'Village Hall',
    'Three Walks',
    'Useful Links',
  ])
  await Database.setDefaultPortals('visitor', ['services', 'gone', 'hall'])
  expect(names(await Database.getDefaultPortalMetadata('visitor'))).toEqual(['Services', 'Village Hall'])
  expect(await Database.getDefaultPortalMetadata('mayor')).toEqual([])
})

test('a member’s home screen sets the default screens only if the stored settings say so', async () => {
  const [phone, tablet] = [
    await clientAs('dan@example.org', 'RiverbendRowing'),
    await clientAs('dan@example.org', 'RiverbendRowing'),
  ]
  const {Database, auth} = phone
  const setDefaultsConfig = (isOn: boolean, userToTrack?: string) =>
    tablet.Database.setDefaultPortalsConfig({trackOneHomeScreenForAllDefaults: isOn, userToTrack})
  const uid = auth.currentUser?.uid
  const before = await Database.getAllDefaultPortals()

  // The phone still has old settings, which make this member's home screen the default. Only the stored settings count.
  phone.Rex.setConfig({defaultPortalsConfig: {trackOneHomeScreenForAllDefaults: true, userToTrack: uid}})
  for (const [isOn, userToTrack] of [
    [false, uid],
    [true, 'somebody else'],
  ] as const) {
    await setDefaultsConfig(isOn, userToTrack)
    await Database.arrangeUserPortals([{navName: 'kit'}], [{navName: 'crew'}])
    expect(await Database.getAllDefaultPortals()).toEqual(before)
  }

  await setDefaultsConfig(true, uid)
  await Database.setUserPortals([{navName: 'crew'}, {navName: 'kit'}])
  await Database.setUserPortals([])
  expect(await Database.getAllDefaultPortals()).toEqual({coach: ['crew', 'kit'], member: ['crew', 'kit']})
  expect(await Database.getUserPortals()).toEqual([])
})

test('a screen that was added for everybody stays when a member rearranges their home screen', async () => {
  const [nora, marisol] = [await clientAs('member@example.org'), await clientAs('creator@example.org')]
  const original = [{navName: 'lunch'}, {navName: 'bus'}, {navName: 'clubs'}]
  const [lunch, bus, clubs] = original as [Named, Named, Named]
  await nora.Database.setUserPortals(original)

  await marisol.Database.addPortalForAllUsers('volunteer', 0)
  await Promise.all([
    nora.Database.arrangeUserPortals(original, [clubs, lunch, bus]),
    nora.Database.arrangeUserPortals([clubs, lunch, bus], [clubs, bus]),
  ])
  expect((await nora.Database.fetchAllUserData())?.portals).toEqual(['volunteer', 'clubs', 'bus'])
})

test('an admin’s home screen becomes the default, with screens that were added after it was opened', async () => {
  const [theo, marisol] = [await clientAs('admin@example.org'), await clientAs('creator@example.org')]
  const original = [{navName: 'lunch', txtName: 'Lunch'}]
  await theo.Database.setUserPortals(original)
  theo.Rex.updateHome(original)
  await marisol.Database.addPortalForAllUsers('volunteer')
  await theo.Database.setOwnHomeAsDefault()
  expect((await theo.Database.getAllDefaultPortals())?.parent).toEqual(['lunch', 'volunteer'])
})

type Named = {navName: string}
