import {clientAs} from './testClients'

const village = 'FernwoodVillage'

test('an older app without account types gets them once, even if two devices create them together', async () => {
  const [phone, tablet] = [await clientAs('sam@example.org', village), await clientAs('sam@example.org', village)]
  const {Database} = phone
  expect(await Database.fetchAllAccountTypeDetails()).toBeNull()
  const lists = await Database.getAllDefaultPortals()
  expect(Object.keys(lists ?? {})).toEqual(['resident', 'visitor'])

  // The phone creates the account types while the tablet, which has just read the older lists, is about to do so.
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

test('concurrent changes of two admins to one default list are merged, also in its older copy', async () => {
  const [phone, tablet] = [await clientAs('creator@example.org'), await clientAs('creator@example.org')]
  const original = (await phone.Database.getAllDefaultPortals())?.student ?? []
  const withoutBus = original.filter(name => name !== 'bus')
  await Promise.all([
    phone.Database.setDefaultPortals('student', [...original, 'gallery'], original),
    tablet.Database.setDefaultPortals('student', withoutBus, original),
  ])
  const merged = [...withoutBus, 'gallery']
  expect((await phone.Database.getAllDefaultPortals())?.student).toEqual(merged)
  expect(await phone.Database.fetchValueOnce('content/defaultPortals/student')).toEqual(merged)
})
