import {phoneOf} from './testPhones'
import {origin} from './testServer'

jest.mock('expo-crypto', () => ({getRandomValues: jest.requireActual('node:crypto').randomFillSync}))

const pushToken = 'ExponentPushToken[shared]'

test('a phone shows messages to who signed in there last, whoever else copies its token', async () => {
  const [shared, thief] = [await phoneOf('member@example.org'), await phoneOf('dan@example.org')]
  jest.spyOn(console, 'warn').mockImplementation()
  await shared.Database.setDeviceData({pushToken})
  await shared.signIn('lucia@example.org')
  await shared.Database.setDeviceData({pushToken})
  await thief.Database.setDeviceData({pushToken})

  await (await phoneOf('admin@example.org')).Database.sendPushNotification({title: 'Snow'})
  const sent: {kind: string; uid?: string}[] = await (await fetch(`${origin}/local/outbox`)).json()
  expect(sent.filter(({kind}) => kind === 'push').map(({uid}) => uid)).toEqual([shared.auth.currentUser?.uid])
})
