import {clientAs} from './testClients'

const basicMetadata = {txtName: 'Garden', portalType: 'dynamic'}

// `imgName` is the older name of the field `icon`. It is still stored, but always as 'web'.
test.each([
  ['an icon of the catalogue', {icon: 'tree', iconURL: ''}, {icon: 'tree'}],
  ['an icon under its older name', {imgName: 'tree'}, {icon: 'tree'}],
  [
    'a picture as icon',
    {icon: 'web', iconURL: 'https://example.org/tree.png'},
    {icon: 'web', iconURL: 'https://example.org/tree.png'},
  ],
  ['no selected account type: open to all', {icon: 'web', allowedAccountTypes: {parent: false}}, {icon: 'web'}],
  [
    'some selected account types',
    {icon: 'web', allowedAccountTypes: {parent: true, faculty: false}},
    {icon: 'web', allowedAccountTypes: {parent: true, faculty: false}},
  ],
])('stores the metadata of a screen with %s', async (_, metadata, stored) => {
  const {Database} = await clientAs('creator@example.org')
  const {navName} = await Database.addPortal({...basicMetadata, ...metadata}, {title: 'Garden'})
  expect(await Database.getPortalMetadata(navName)).toEqual({...basicMetadata, ...stored, imgName: 'web'})
  await Database.updatePortal(null, {title: 'Kitchen garden'}, navName)
  // "New" stands for the current database layout.
  expect(await Database.getPortalContentNew(navName)).toEqual({title: 'Kitchen garden'})
  expect(await Database.getPortalMetadata(navName)).toEqual({...basicMetadata, ...stored, imgName: 'web'})
})

test('the only default screen of an account type can’t be deleted', async () => {
  const {Database} = await clientAs('dan@example.org', 'RiverbendRowing')
  await Database.setAllDefaultPortals(['kit'])

  await expect(Database.deletePortal('kit')).rejects.toThrow(
    'sign up with any of these account types: coach, member. Before',
  )
  await Database.setDefaultPortals('coach', ['results', 'kit'])
  await expect(Database.deletePortal('kit')).rejects.toThrow('sign up with the account type "member". Before')
  expect(await Database.getAllDefaultPortals()).toEqual({coach: ['results', 'kit'], member: ['kit']})
  expect(await Database.getPortalContentNew('kit')).not.toBeNull()

  await Database.setDefaultPortals('member', ['kit', 'crew'])
  await Database.deletePortal('kit')
  expect(await Database.getAllDefaultPortals()).toEqual({coach: ['results'], member: ['crew']})
  expect(await Database.fetchValueOnce('content/defaultPortals')).toEqual({coach: ['results'], member: ['crew']})
  expect(await Database.getPortalMetadata('kit')).toBeNull()
  expect(await Database.getPortalContentNew('kit')).toBeNull()
})

test('saving a screen that was deleted meanwhile doesn’t restore it', async () => {
  const [phone, tablet] = [await clientAs('creator@example.org'), await clientAs('admin@example.org')]
  const {navName, ...stored} = await phone.Database.addPortal(basicMetadata, {title: 'Garden'})
  await tablet.Database.deletePortal(navName)

  await expect(phone.Database.updatePortal(stored, {title: 'Shed'}, navName)).rejects.toThrow('exist any more')
  await expect(phone.Database.metadataUpdater()(navName, {icon: 'tree'})).rejects.toThrow(/permission_denied/i)
  expect(await tablet.Database.getPortalMetadata(navName)).toBeNull()
  expect(await tablet.Database.getPortalContentNew(navName)).toBeNull()
})

test('deleting a screen keeps a default screen that another admin adds at the same time', async () => {
  const [phone, tablet] = [await clientAs('creator@example.org'), await clientAs('admin@example.org')]
  const {read} = phone.records
  jest.spyOn(phone.records, 'read').mockImplementationOnce(async path => {
    const value = await read(path)
    await tablet.Database.setDefaultPortals('student', ['clubs', 'gallery', 'lunch'])
    return value
  })
  await phone.Database.deletePortal('clubs')
  expect((await phone.Database.getAllDefaultPortals())?.student).toEqual(['gallery', 'lunch'])
})

test('a user who opens a screen right after saving it sees the new content', async () => {
  const {Database} = await clientAs('creator@example.org')
  const saving = Database.contentUpdater()('lunch', stored => ({...stored, title: 'Meals'}))
  expect((await Database.getPortalContentNew('lunch'))?.title).toBe('Meals')
  await saving
  const savingAll = Database.updatePortal(null, stored => ({...stored, title: 'Lunch'}), 'lunch')
  expect((await Database.getPortalContentNew('lunch'))?.title).toBe('Lunch')
  await savingAll
})
