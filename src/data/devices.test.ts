import {phoneOf} from './testPhones'
import {origin} from './testServer'

jest.mock('expo-crypto', () => ({getRandomValues: jest.requireActual('node:crypto').randomFillSync}))

const pushToken = 'ExponentPushToken[shared]'

test('a phone shows messages to who is signed in there, whoever else copies its token', async () => {
  const [shared, thief] = [await phoneOf('member@example.org'), await phoneOf('dan@example.org')]
  jest.spyOn(console, 'warn').mockImplementation()
  await shared.Database.setDeviceData({pushToken})
  await shared.signIn('lucia@example.org')
  await shared.Database.setDeviceData({pushToken})
  await thief.Database.setDeviceData({pushToken})

  const theo = await phoneOf('admin@example.org')
  const receivers = async () => {
    await theo.Database.sendPushNotification({title: 'Snow'})
    const sent: {kind: string; uid?: string}[] = await (await fetch(`${origin}/local/outbox`)).json()
    return sent.filter(({kind}) => kind === 'push').map(({uid}) => uid)
  }
  const lucia = shared.auth.currentUser?.uid
  expect(await receivers()).toEqual([lucia])

  // Whoever signs out leaves it silent, until somebody signs in.
  await shared.Database.logoutUser()
  expect(await receivers()).toEqual([lucia])
  await shared.signIn('lucia@example.org')
  await shared.Database.setDeviceData({pushToken})
  expect(await receivers()).toEqual([lucia, lucia])
})
