import {FirebaseError} from 'firebase/app'
import {clientAs} from '#/data/testClients'
import {origin} from '#/data/testServer'
import {type Newcomer, signUp} from './signUp'

type Phone = Awaited<ReturnType<typeof clientAs>>

/** Signs a person up. Returns the next screen, the alerts and the member's record. */
async function join(phone: Phone, person: Partial<Newcomer>) {
  const alerts: string[] = []
  phone.Rex.setConfig(await phone.Database.fetchGlobalConfig())
  const defaults = {isSignedIn: false, name: 'June May Park', email: '', password: 'maplehollow', year: '', answers: {}}
  const next = await signUp({...defaults, type: 'parent', ...person}, phone, text => alerts.push(text))
  return {next, alerts: alerts.join(), record: next ? await phone.Database.fetchAllUserData() : null}
}

test('a new member has a profile, the home screen of their type, and no privileges', async () => {
  const phone = await clientAs(null)
  const {next, record} = await join(phone, {email: 'June@example.org', answers: {children: 'Bo', phoneNumber: null}})
  expect(next).toBe('editUserGroups')
  expect(record).toEqual({
    email: 'June@example.org',
    firstName: 'June',
    lastName: 'May Park',
    type: 'parent',
    children: 'Bo',
    createdAtTimestamp: expect.stringMatching(/^\d{4}-.*Z$/),
    portals: expect.arrayContaining(['thisWeek', 'absence']),
  })
})

test('a member who signs up again keeps their data, whether they are signed in or not', async () => {
  const recordBefore = await (await clientAs('admin@example.org')).Database.fetchAllUserData()
  const again = await join(await clientAs(null), {email: 'ADMIN@example.org', type: 'student'})
  expect(again).toEqual({
    next: 'root',
    alerts: expect.stringMatching(/created an account previously/),
    record: recordBefore,
  })

  const {next, record} = await join(await clientAs('admin@example.org'), {isSignedIn: true, email: 'admin@example.org'})
  expect({next, record}).toEqual({next: 'root', record: recordBefore})
})

test('if the network’s limit for new accounts is reached, an alert says what to do', async () => {
  const phone = await clientAs(null)
  const refusal = new FirebaseError('auth/quota-exceeded', 'Firebase: Error (auth/quota-exceeded).')
  const Firebase = {...phone.Firebase, createAccount: () => Promise.reject(refusal)}
  const outcome = await join({...phone, Firebase}, {email: 'parent101@example.org'})
  expect(outcome).toEqual({
    next: undefined,
    alerts: expect.stringMatching(/turn off Wi-Fi.*in an hour\.$/),
    record: null,
  })
})

test('an invitation gives its privileges even after a wrong password, and is then removed', async () => {
  const [phone, dan] = [await clientAs(null, 'RiverbendRowing'), await clientAs('dan@example.org', 'RiverbendRowing')]
  await phone.Firebase.createAccount('wren@example.org', 'maplehollow')
  await phone.auth.signOut()
  const {user} = await phone.Database.getUserFromInvitationCode('OARS2468')
  const wren = {email: 'wren@example.org', type: 'coach', invitation: user ?? undefined}

  const firstAttempt = await join(phone, {...wren, password: 'riverbend'})
  expect(firstAttempt).toEqual({next: undefined, alerts: expect.stringMatching(/wrong password/), record: null})
  const {record} = await join(phone, wren)
  expect(record).toMatchObject({type: 'coach', groups: {eights: true}, privileges: {PushNotifications: true}})
  // Waits until the server has removed the invitation. The sign-up doesn't wait for that.
  let invitationCount = 1
  while (invitationCount > 0) invitationCount = (await dan.Database.fetchAllUserInvitations())?.length ?? 0
})

test('if an invitation is revoked during the sign-up, the user joins without its privileges', async () => {
  const [phone, dan] = [await clientAs(null, 'RiverbendRowing'), await clientAs('dan@example.org', 'RiverbendRowing')]
  const email = 'tess@example.org'
  const account = {privileges: {PushNotifications: true}} as const
  await dan.Database.sendInvitationEmails({emails: [email], account}, 'invitations')
  const messages: {to: string; text: string}[] = await (await fetch(`${origin}/local/outbox`)).json()
  const [, code = ''] = /code: (\w+)/.exec(messages.find(({to}) => to === email)?.text ?? '') ?? []
  const {user} = await phone.Database.getUserFromInvitationCode(code)
  expect(user).toMatchObject(account)

  await dan.Database.deleteUser(user?.invitationKey, true)
  const {next, alerts, record} = await join(phone, {email, type: 'member', invitation: user ?? undefined})
  expect({next, alerts}).toEqual({next: 'editUserGroups', alerts: ''})
  expect(record).toMatchObject({email, firstName: 'June'})
  expect(record).not.toHaveProperty('privileges')
})

test('the first user owns the app, even after an interrupted sign-up, and the next user of the device doesn’t', async () => {
  const phone = await clientAs(null, 'LarkspurMontessori')
  const {Database} = phone
  await phone.Firebase.createAccount('olga@example.org', 'maplehollow')
  await Database.setUserEmail('olga@example.org')
  await Database.setSelfAsAppCreator()
  const olga = await join(phone, {email: 'olga@example.org', type: 'staff'})
  expect(olga).toMatchObject({next: 'editUserGroups', record: {type: 'staff'}})
  // All privileges but the one for text messages and calls.
  expect(Object.keys(olga.record?.privileges ?? {})).toHaveLength(10)

  // The welcome messages to the app's creator, from `builds/creatorLetters.ts`. Only the second one allows no reply.
  const messages = await phone.records.read<object>('/scheduledEvents/LarkspurMontessori')
  expect(Object.values(messages ?? {}).map(({notification}) => notification.chatEnabled)).toEqual([
    true,
    false,
    true,
    true,
    true,
  ])

  await phone.auth.signOut()
  const second = await join(phone, {email: 'second@example.org'})
  expect(second.record).toMatchObject({email: 'second@example.org'})
  expect(second.record?.privileges).toBeUndefined()
})
