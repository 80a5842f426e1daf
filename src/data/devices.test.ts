import {clientAs} from './testClients'
import {origin} from './testServer'

jest.mock('expo-crypto', () => ({getRandomValues: jest.requireActual('node:crypto').randomFillSync}))

const pushToken = 'ExponentPushToken[shared]'

/** Sends a notification to everybody, and returns which phones showed it to whom. */
async function deliverNotification() {
  const theo = await clientAs('admin@example.org')
  const title = `Snow ${Math.random()}`
  // `undefined`: the notification replaces no scheduled one. "push" is the name of the draft, not a kind of message.
  await theo.Database.sendPushNotification({title}, undefined, 'push')
  const sent: {kind: string; title?: string; to: string; uid: string}[] = await (
    await fetch(`${origin}/local/outbox`)
  ).json()
  return sent.filter(push => push.kind === 'push' && push.title === title).map(({to, uid}) => [to, uid])
}

test('a phone shows notifications of its signed-in user, even if someone else copies its push token', async () => {
  const [shared, thief] = [await clientAs('member@example.org'), await clientAs('dan@example.org')]
  jest.spyOn(console, 'warn').mockImplementation()
  await shared.Database.setDeviceData({pushToken})
  await shared.signIn('lucia@example.org')
  await shared.Database.setDeviceData({pushToken})
  await thief.Database.setDeviceData({pushToken})
  expect(await deliverNotification()).toEqual([[pushToken, shared.auth.currentUser?.uid]])

  await shared.Database.logoutUser()
  expect(await deliverNotification()).toEqual([])
})

test('signing out without a connection stops notifications at the next start', async () => {
  const phone = await clientAs('sam@example.org')
  jest.spyOn(console, 'warn').mockImplementation()
  await phone.Database.setDeviceData({pushToken: 'left'})
  expect((await deliverNotification()).map(([to]) => to)).toContain('left')
  phone.goOffline()
  await phone.Database.logoutUser()

  const restartedPhone = await clientAs(null, undefined, phone.storage)
  await restartedPhone.Database.retryUnregisterPushToken()
  expect((await deliverNotification()).map(([to]) => to)).not.toContain('left')
})

test('a new password stops notifications to the account’s other phones', async () => {
  const [own, thief] = [await clientAs('priya@example.org'), await clientAs('priya@example.org')]
  jest.spyOn(console, 'warn').mockImplementation()
  await thief.Database.setDeviceData({pushToken: 'thief'})
  await own.Database.setDeviceData({pushToken: 'own'})
  await own.Database.updateUserPassword('maplehollow', 'acorns')
  // `updateUserPassword` registers this phone again, but doesn't wait for that. Writes of one client arrive in order.
  // So when the next write is stored, the registration is stored, too.
  await own.Database.setDeviceData({})
  expect(await deliverNotification()).toEqual([['own', own.auth.currentUser?.uid]])
})
