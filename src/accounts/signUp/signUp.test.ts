import {FirebaseError} from 'firebase/app'
import {phoneOf} from '#/data/testPhones'
import {origin} from '#/data/testServer'
import {type Newcomer, signUp} from './signUp'

type Phone = Awaited<ReturnType<typeof phoneOf>>

/** What the form gives when this person has filled it in, with what they are told meanwhile. */
async function join(phone: Phone, person: Partial<Newcomer>) {
  const told: string[] = []
  phone.Rex.setConfig(await phone.Database.fetchGlobalConfig())
  const filledIn = {isSignedIn: false, name: 'June May Park', email: '', password: 'maplehollow', year: '', answers: {}}
  const next = await signUp({...filledIn, type: 'parent', ...person}, phone, text => told.push(text))
  return {next, told: told.join(), record: next ? await phone.Database.fetchAllUserData() : null}
}

test('a new member has a profile, the home screen of their type, and no rights', async () => {
  const phone = await phoneOf(null)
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

test('who has joined already loses nothing, whatever they fill in and whether they are signed in', async () => {
  const before = await (await phoneOf('admin@example.org')).Database.fetchAllUserData()
  const again = await join(await phoneOf(null), {email: 'ADMIN@example.org', type: 'student'})
  expect(again).toEqual({next: 'root', told: expect.stringMatching(/created an account previously/), record: before})

  const {next, record} = await join(await phoneOf('admin@example.org'), {isSignedIn: true, email: 'admin@example.org'})
  expect({next, record}).toEqual({next: 'root', record: before})
})

test('whoever comes too late for the accounts of one network reads what to do', async () => {
  const phone = await phoneOf(null)
  const refusal = new FirebaseError('auth/quota-exceeded', 'Firebase: Error (auth/quota-exceeded).')
  const Firebase = {...phone.Firebase, createAccount: () => Promise.reject(refusal)}
  const last = await join({...phone, Firebase}, {email: 'parent101@example.org'})
  expect(last).toEqual({next: undefined, told: expect.stringMatching(/turn off Wi-Fi.*in an hour\.$/), record: null})
})

test('an invitation gives its rights after a wrong password too, and is settled', async () => {
  const [phone, dan] = [await phoneOf(null, 'RiverbendRowing'), await phoneOf('dan@example.org', 'RiverbendRowing')]
  await phone.Firebase.createAccount('wren@example.org', 'maplehollow')
  await phone.auth.signOut()
  const {user} = await phone.Database.getUserFromInvitationCode('OARS2468')
  const wren = {email: 'wren@example.org', type: 'coach', invitation: user ?? undefined}

  const wrong = await join(phone, {...wren, password: 'riverbend'})
  expect(wrong).toEqual({next: undefined, told: expect.stringMatching(/wrong password/), record: null})
  const {record} = await join(phone, wren)
  expect(record).toMatchObject({type: 'coach', groups: {eights: true}, privileges: {PushNotifications: true}})
  // Nobody is kept waiting for this.
  let open = 1
  while (open > 0) open = (await dan.Database.fetchAllUserInvitations())?.length ?? 0
})

test('whoever signs up while their invitation is taken back joins as anybody may, without its rights', async () => {
  const [phone, dan] = [await phoneOf(null, 'RiverbendRowing'), await phoneOf('dan@example.org', 'RiverbendRowing')]
  const email = 'tess@example.org'
  const account = {privileges: {PushNotifications: true}} as const
  await dan.Database.sendInvitationEmails({emails: [email], account}, 'invitations')
  const letters: {to: string; text: string}[] = await (await fetch(`${origin}/local/outbox`)).json()
  const [, code = ''] = /code: (\w+)/.exec(letters.find(({to}) => to === email)?.text ?? '') ?? []
  const {user} = await phone.Database.getUserFromInvitationCode(code)
  expect(user).toMatchObject(account)

  await dan.Database.deleteUser(user?.invitationKey, true)
  const {next, told, record} = await join(phone, {email, type: 'member', invitation: user ?? undefined})
  expect({next, told}).toEqual({next: 'editUserGroups', told: ''})
  expect(record).toMatchObject({email, firstName: 'June'})
  expect(record).not.toHaveProperty('privileges')
})

test('an app goes to whoever comes first, also when their sign-up broke off, and to nobody else on their device', async () => {
  const phone = await phoneOf(null, 'LarkspurMontessori')
  const {Database} = phone
  await phone.Firebase.createAccount('olga@example.org', 'maplehollow')
  await Database.setUserEmail('olga@example.org')
  await Database.setSelfAsAppCreator()
  const olga = await join(phone, {email: 'olga@example.org', type: 'staff'})
  expect(olga).toMatchObject({next: 'editUserGroups', record: {type: 'staff'}})
  expect(Object.keys(olga.record?.privileges ?? {})).toHaveLength(10)

  const letters = await phone.records.read<object>('/scheduledEvents/LarkspurMontessori')
  expect(Object.values(letters ?? {}).map(({notification}) => notification.chatEnabled)).toEqual([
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
