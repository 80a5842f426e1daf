import {clientAs} from './testClients'

test('a member who has left the app doesn’t keep others from being subscribed to a feed', async () => {
  const {Database, records} = await clientAs('creator@example.org')
  const subscribers = '/apps/MapleHollowSchool/activityFeeds/parentsChat/subscribers'
  const [one = '', other = ''] = Object.keys((await records.read<object>('/memberCards/MapleHollowSchool')) ?? {})
  // The database call rejects if one of the members has left the app. It subscribes the others nevertheless.
  const subscribe = (isSubscribed: boolean, ...uids: string[]) =>
    Database.subscribeToReceiveActivityFeedNotifications('parentsChat', isSubscribed, uids).catch(() => {})
  await subscribe(false, one, other)
  expect(await records.read(`${subscribers}/${one}`)).toBe(null)
  await subscribe(true, one, 'whoHasLeft', other)
  expect(await records.read(subscribers)).toMatchObject({[one]: true, [other]: true})
})
