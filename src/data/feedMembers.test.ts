import {phoneOf} from './testPhones'

test('members join a feed together, also when one of them has left the app meanwhile', async () => {
  const {Database, records} = await phoneOf('creator@example.org')
  const subscribers = '/apps/MapleHollowSchool/activityFeeds/parentsChat/subscribers'
  const [one = '', other = ''] = Object.keys((await records.read<object>('/memberCards/MapleHollowSchool')) ?? {})
  const change = (on: boolean, ...uids: string[]) =>
    Database.subscribeToReceiveActivityFeedNotifications('parentsChat', on, uids).catch(() => {})
  await change(false, one, other)
  expect(await records.read(`${subscribers}/${one}`)).toBe(null)
  await change(true, one, 'whoHasLeft', other)
  expect(await records.read(subscribers)).toMatchObject({[one]: true, [other]: true})
})
