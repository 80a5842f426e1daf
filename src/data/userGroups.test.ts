import {clientAs} from './testClients'

test('concurrent changes of several admins to the groups are merged', async () => {
  const [marisol, theo] = [await clientAs('creator@example.org'), await clientAs('admin@example.org')]
  const seenByTheo = await theo.Database.getAllUserGroupsDisplayOrder()
  expect(seenByTheo).toEqual(['snowDays', 'choir', 'runningClub', 'routeTwo'])

  await Promise.all([
    marisol.Database.addUserGroup({name: 'Garden'}),
    theo.Database.addUserGroup({name: 'Kitchen'}),
    marisol.Database.deleteUserGroup('choir'),
  ])
  await theo.Database.updateAllUserGroupsDisplayOrder([...seenByTheo].reverse())

  const groups = await marisol.Database.getAllUserGroups()
  const order = await marisol.Database.getAllUserGroupsDisplayOrder()
  const names = order.map(id => groups?.[id]?.name)
  expect(names.slice(0, 2).sort()).toEqual(['Garden', 'Kitchen'])
  expect(names.slice(2)).toEqual(['Bus Route 2', 'Running Club', 'Snow Day Helpers'])
})

test('a new group is offered even if the connection breaks while it is being added', async () => {
  const {Database, goOffline, goOnline} = await clientAs('creator@example.org')
  const before = await Database.getAllUserGroupsDisplayOrder()
  jest.spyOn(console, 'warn').mockImplementation()
  const addition = Database.addUserGroup({name: 'Library'})
  goOffline()
  goOnline()
  await addition
  expect(await Database.getAllUserGroupsDisplayOrder()).toEqual([expect.any(String), ...before])
})
