import {clientAs} from './testClients'

const banner = '/apps/MapleHollowSchool/content/bannerMessage'

// The client logs every refusal.
beforeEach(() => jest.spyOn(console, 'warn').mockReturnValue())
afterEach(() => jest.restoreAllMocks())

test('changes of two people to the same record are merged, also in its lists', async () => {
  const [marisol, theo] = [await clientAs('creator@example.org'), await clientAs('admin@example.org')]
  const path = '/apps/MapleHollowSchool/userGroups'
  const original = {all: {tea: {name: 'Tea'}}, displayOrder: ['tea', 'choir']}
  await marisol.records.replace(path, original)
  await Promise.all([
    marisol.records.storeChanges(path, original, {
      all: {tea: {name: 'Coffee'}},
      displayOrder: ['tea', 'choir', 'chess'],
    }),
    theo.records.storeChanges(path, original, {
      all: {...original.all, run: {name: 'Running'}},
      displayOrder: ['choir'],
    }),
  ])
  expect(await theo.records.read(path)).toEqual({
    all: {tea: {name: 'Coffee'}, run: {name: 'Running'}},
    displayOrder: ['choir', 'chess'],
  })
})

test('the user is asked once about all late writes, which are stored in order or not at all', async () => {
  const [marisol, theo] = [await clientAs('creator@example.org'), await clientAs('admin@example.org')]
  const {records, showAlert} = theo
  await marisol.records.merge(banner, {text: 'Open again'})

  const decide = async (choice: string) => {
    // Makes the writes an hour old when they arrive.
    const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() - 3600_000)
    const writes = [records.merge(banner, {text: 'Closed'}), records.merge(banner, {text: 'Closed until noon'})]
    const anytimeWrite = records.anytime.merge(`/apps/MapleHollowSchool/users/${theo.auth.currentUser?.uid}`, {
      lastName: choice,
    })
    clock.mockRestore()
    const results = Promise.allSettled(writes)
    await anytimeWrite
    while (showAlert.mock.calls.length === 0) await new Promise(setImmediate)
    expect(await records.read(`${banner}/text`)).toBe('Open again')
    expect(showAlert).toHaveBeenCalledTimes(1)
    const [, , buttons = []] = showAlert.mock.calls[0] ?? []
    showAlert.mockClear()
    buttons.find(({text}) => text === choice)?.onPress?.()
    return (await results).map(({status}) => status)
  }
  expect(await decide("Don't Save")).toEqual(['rejected', 'rejected'])
  expect(await records.read(`${banner}/text`)).toBe('Open again')
  expect(await decide('Save')).toEqual(['fulfilled', 'fulfilled'])
  expect(await records.read(`${banner}/text`)).toBe('Closed until noon')
})

test('a refused write rejects', async () => {
  const {records, showAlert} = await clientAs('member@example.org')
  await expect(records.merge(banner, {text: 'Mine'})).rejects.toThrow(/permission/i)
  expect(showAlert).not.toHaveBeenCalled()
})
