import {clientAs} from './testClients'

test('several members are subscribed to a feed, even if one of them has left the app meanwhile', async () => {
  const {Database, records} = await clientAs('creator@example.org')
  const subscribers = '/apps/MapleHollowSchool/activityFeeds/parentsChat/subscribers'
  const [one = '', other = ''] = Object.keys((await records.read<object>('/memberCards/MapleHollowSchool')) ?? {})
  const subscribe = (isSubscribed: boolean, ...uids: string[]) =>
    Database.subscribeToReceiveActivityFeedNotifications('parentsChat', isSubscribed, uids).catch(() => {})
  await subscribe(false, one, other)
  expect(await records.read(`${subscribers}/${one}`)).toBe(null)
  await subscribe(true, one, 'whoHasLeft', other)
  expect(await records.read(subscribers)).toMatchObject({[one]: true, [other]: true})
})
