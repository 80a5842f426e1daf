import {clientAs} from './testClients'

const village = 'FernwoodVillage'

test('an older app gets its account types only one time, even if two devices create them together', async () => {
  const [phone, tablet] = [await clientAs('sam@example.org', village), await clientAs('sam@example.org', village)]
  const {Database} = phone
  expect(await Database.fetchAllAccountTypeDetails()).toBeNull()
  const lists = await Database.getAllDefaultPortals()
  expect(Object.keys(lists ?? {})).toEqual(['resident', 'visitor'])

  // Older apps have only lists of default screens, from which a device creates the account types. Here, the phone does
  // so after the tablet has read these lists, but before the tablet writes.
  const {read} = tablet.records
  jest.spyOn(tablet.records, 'read').mockImplementation(async path => {
    const value = await read(path)
    if (path.endsWith('content/defaultPortals')) await Database.setDefaultPortals('resident', ['hall'])
    return value
  })
  await tablet.Database.addAccountType({title: 'Mayor', icon: 'person'})

  const types = await Database.fetchAllAccountTypeDetails()
  expect(Object.values(types ?? {})).toEqual([
    {title: 'Mayor', icon: 'person'},
    {title: 'Resident', icon: 'home', defaultPortals: ['hall']},
    {title: 'Visitor', icon: 'person', defaultPortals: lists?.visitor},
  ])
  expect(await Database.fetchValueOnce('content/defaultPortals')).toEqual({...lists, resident: ['hall']})
})

test('concurrent changes of two admins to the default screens of an account type are merged', async () => {
  const [phone, tablet] = [await clientAs('creator@example.org'), await clientAs('creator@example.org')]
  const original = (await phone.Database.getAllDefaultPortals())?.student ?? []
  const withoutBus = original.filter(name => name !== 'bus')
  await Promise.all([
    phone.Database.setDefaultPortals('student', [...original, 'gallery'], original),
    tablet.Database.setDefaultPortals('student', withoutBus, original),
  ])
  const merged = [...withoutBus, 'gallery']
  expect((await phone.Database.getAllDefaultPortals())?.student).toEqual(merged)
  // Older versions of the program read the list here.
  expect(await phone.Database.fetchValueOnce('content/defaultPortals/student')).toEqual(merged)
})
