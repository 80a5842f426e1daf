import {phoneOf} from './testPhones'

const village = 'FernwoodVillage'

test('an app of the older layout gets account types, and a phone that is late with them undoes nothing', async () => {
  const [phone, tablet] = [await phoneOf('sam@example.org', village), await phoneOf('sam@example.org', village)]
  const {Database} = phone
  expect(await Database.fetchAllAccountTypeDetails()).toBeNull()
  const lists = {resident: ['numbers', 'services', 'hall'], visitor: ['hall', 'numbers']}
  expect(await Database.getAllDefaultPortals()).toEqual(lists)

  const {read} = tablet.records
  jest.spyOn(tablet.records, 'read').mockImplementation(async path => {
    const value = await read(path)
    if (path.endsWith('content/defaultPortals')) await Database.setDefaultPortals('resident', ['hall'])
    return value
  })
  await tablet.Database.addAccountType({title: 'Mayor'})

  const types = await Database.fetchAllAccountTypeDetails()
  expect(Object.values(types ?? {})).toEqual([
    {title: 'Mayor'},
    {title: 'Resident', icon: 'home', defaultPortals: ['hall']},
    {title: 'Visitor', icon: 'person', defaultPortals: lists.visitor},
  ])
  expect(await Database.fetchValueOnce('content/defaultPortals')).toEqual({...lists, resident: ['hall']})
})
