import {clientAs} from './testClients'
import {origin} from './testServer'

const email = 'wren@example.org'
const password = 'acorns'
const profile = {firstName: 'Wren', type: 'coach', privileges: {PushNotifications: true as const}}

test('an existing account gets the privileges of an invitation only with its code', async () => {
  const [wren, stranger] = [await clientAs(null, 'RiverbendRowing'), await clientAs(null, 'RiverbendRowing')]
  jest.spyOn(console, 'warn').mockImplementation()
  const signUp = `${origin}/identitytoolkit.googleapis.com/v1/accounts:signUp`
  await fetch(signUp, {method: 'POST', body: JSON.stringify({email, password})})
  const {user} = await wren.Database.getUserFromInvitationCode('OARS2468')
  expect(user).toMatchObject({email, privileges: {PushNotifications: true}})

  // The stranger may have registered Wren's address and can join the app (`setUserEmail`), but doesn't know the code.
  await stranger.signIn(email, password)
  await stranger.Database.setUserEmail(email)
  await expect(stranger.Database.writeUserData(profile)).resolves.toMatchObject({success: false})

  // Wren has entered the code before logging in.
  await wren.signIn(email, password)
  await wren.Database.setUserEmail(email)
  await expect(wren.Database.writeUserData({...profile, privileges: undefined})).resolves.toEqual({success: true})
  const redeemed = await wren.Database.redeemUserInvitation(user?.invitationKey ?? '')
  expect(redeemed).toEqual({success: true})
  expect(await wren.Database.fetchUserPrivileges()).toEqual(['PushNotifications'])
})

test('an accepted invitation code still works after the passcode has changed', async () => {
  const dan = await clientAs('dan@example.org', 'RiverbendRowing')
  const priya = await clientAs('priya@example.org', 'RiverbendRowing')
  jest.spyOn(console, 'warn').mockImplementation()
  await dan.Database.setAppMetadata({locked: true})
  await dan.Database.sendInvitationEmails({emails: ['priya@example.org']}, 'invitations')
  const [invitationEmail] = await (await fetch(`${origin}/local/outbox`)).json()
  await priya.Database.getUserFromInvitationCode(/code: (\w+)/.exec(invitationEmail.text)?.[1] ?? '')
  await dan.Database.setSecurityInfo({lockedPasscode: 'OARS'})
  // Makes Priya a member of the app, which is private now.
  expect(await priya.Database.setUserEmail('priya@example.org')).toEqual({success: true})
})

type Client = Awaited<ReturnType<typeof clientAs>>

test.each<[string, appID: string, guess: (client: Client, n: number) => Promise<{message?: string}>]>([
  ['passcodes', 'MapleHollowSchool', ({Database}, n) => Database.tryToUnlockAccountType('faculty', `GUESS ${n}`)],
  ['passwords', 'OtterCreekElementary', ({Database}, n) => Database.wfSignIn('priya@example.org', `guess ${n}`)],
])('wrong %s block this device, but not another one in the same building', async (_, appID, guess) => {
  const [phone, otherPhone] = [await clientAs(null, appID), await clientAs(null, appID)]
  for (let n = 0; n < 8; n++) await guess(phone, n)
  const isBlocked = async (client: Client) => /wait ten minutes/.test((await guess(client, 8)).message ?? '')
  expect([await isBlocked(phone), await isBlocked(otherPhone)]).toEqual([true, false])
})
