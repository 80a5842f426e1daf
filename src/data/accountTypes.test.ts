import {phoneOf} from './testPhones'

const village = 'FernwoodVillage'

test('an app of the older layout gets account types and loses no list that is saved meanwhile', async () => {
  const [sam, other] = [await phoneOf('sam@example.org', village), await phoneOf('sam@example.org', village)]
  const {Database} = sam
  expect(await Database.fetchAllAccountTypeDetails()).toBeNull()
  expect(await Database.getAllDefaultPortals()).toEqual({
    resident: ['numbers', 'services', 'hall'],
    visitor: ['hall', 'numbers'],
  })

  await Promise.all([
    Database.setDefaultPortals('resident', ['hall']),
    other.Database.setAccountTypesIfLegacyDb(),
    other.Database.setDefaultPortals('visitor', ['numbers']),
    Database.addAccountType({title: 'Mayor'}),
  ])

  const types = await Database.fetchAllAccountTypeDetails()
  expect(Object.values(types ?? {})).toEqual([
    {title: 'Mayor'},
    {title: 'Resident', icon: 'home', defaultPortals: ['hall']},
    {title: 'Visitor', icon: 'person', defaultPortals: ['numbers']},
  ])
  expect(await Database.fetchValueOnce('content/defaultPortals')).toEqual({resident: ['hall'], visitor: ['numbers']})
})
