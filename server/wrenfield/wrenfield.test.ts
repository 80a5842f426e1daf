import assert from 'node:assert/strict'
import {constants, publicEncrypt} from 'node:crypto'
import {after, before, test} from 'node:test'
import {setTimeout as wait} from 'node:timers/promises'
import {setLogLevel} from 'firebase/app'
import {
  confirmPasswordReset,
  createUserWithEmailAndPassword,
  sendPasswordResetEmail,
  signInWithCustomToken,
  signInWithEmailAndPassword,
  updateEmail,
} from 'firebase/auth'
import {get, ref, update} from 'firebase/database'
import {platform} from '../../builds/settings.ts'
import {Tree} from '../database/tree.ts'
import demo from '../seeds/demo.ts'
import {password, uidOf} from '../seeds/people.ts'
import {daysAgo, localDay} from '../seeds/time.ts'
import {connect, open, openServer} from '../testClient.ts'

// Ids of two apps. Their schools have other ids at Wrenfield: 4207 (Otter Creek) and 4311 (Riverbend).
const otterCreek = 'OtterCreekElementary'
const riverbend = 'RiverbendRowing'
/** Ids of children at Otter Creek. */
const [ivy, jonah, tess] = [501, 502, 503]
/** A parent at Otter Creek without an account. Riverbend's school has a person with the same e-mail address. */
const alex = {first_name: 'Alex', last_name: 'Diallo', email: 'alex.diallo@example.org', roles: ['parent']}

let server: Awaited<ReturnType<typeof openServer>>
before(async () => {
  setLogLevel('silent')
  const records = new Tree()
  records.update({'/': demo.records})
  records.update({'/wrenfield/schools/4311/users/199': JSON.stringify({...alex, id: 199})})
  // Another parent, at both schools.
  for (const path of ['4311/users/198', '4207/users/198']) {
    const person = {...alex, id: 198, email: 'nora.two@example.org'}
    records.update({[`/wrenfield/schools/${path}`]: JSON.stringify(person)})
  }
  server = await openServer({seed: {...demo, records: records.get('/')}})
})
after(() => server.close())

/** The app of a signed-in person. With `isNew`, it creates the account first. */
async function phoneOf(email: string, {app = otterCreek, isNew = false, token = ''} = {}) {
  const {auth, database} = connect(server.origin)
  if (token) await signInWithCustomToken(auth, token)
  else await (isNew ? createUserWithEmailAndPassword : signInWithEmailAndPassword)(auth, email, password)
  return {
    auth,
    database,
    read: async (path: string) => (await get(ref(database, `apps/${app}/${path}`))).val(),
    write: (path: string, changes: object) => update(ref(database, `apps/${app}/${path}`), changes),
    async request(endpoint: string, body: object = {}) {
      const headers = {authorization: `Bearer ${await auth.currentUser?.getIdToken()}`}
      const request = {method: 'POST', headers, body: JSON.stringify({databaseAppID: app, ...body})}
      return (await fetch(`${server.origin}/api/${endpoint}`, request)).json()
    },
  }
}
type Phone = Awaited<ReturnType<typeof phoneOf>>

const idsOf = ({data}: {data: {id: number}[]}) => data.map(({id}) => id)
const credentials = (email: string) => {
  const key = {key: platform.rsaEncryptionPublicKey, padding: constants.RSA_PKCS1_PADDING}
  return {email, encryptedPassword: publicEncrypt(key, Buffer.from(password)).toString('base64')}
}
/** Submits a form on one of Wrenfield's pages. */
const submit = (path: string, fields: Record<string, string>) =>
  fetch(`${server.origin}/wrenfield.example.org/${path}`, {method: 'POST', body: new URLSearchParams(fields)})

/**
 * Gives the consent of the account's owner to a sign-in through the school: opens the link that was mailed to this
 * address, and enters the number from `message`, the reply to the sign-in.
 */
async function agree(email: string, {message = ''}) {
  const sent: {to: string; link?: string}[] = await (await fetch(`${server.origin}/local/outbox`)).json()
  const {link = ''} = sent.find(({to, link}) => to === email && link?.includes('school-account')) ?? {}
  return fetch(link, {method: 'POST', body: new URLSearchParams({number: /enter (\d+)/.exec(message)?.[1] ?? ''})})
}

/** Sets a new password through the link that is mailed to this address. */
async function resetPassword(email: string) {
  const {auth} = connect(server.origin)
  await sendPasswordResetEmail(auth, email)
  const [{link = ''}] = await (await fetch(`${server.origin}/local/outbox`)).json()
  await confirmPasswordReset(auth, new URL(link).searchParams.get('code') ?? '', password)
}

const seesNothingOf = async (phone: Phone, childID: number) => {
  const day = {startDate: '2026-01-05', endDate: '2026-01-05'}
  for (const part of ['activity', 'forms', 'conference-reports', 'daily-tracking']) {
    const reply = await phone.request(`wf-fetch-own-child-${part}`, {childID, ...day})
    assert.deepEqual([reply.success, reply.data], [false, undefined], part)
  }
  assert.equal((await phone.request('wf-fetch-lesson-details-html', {lessonID: 3001, childID})).success, false)
  assert.equal((await phone.request('wf-set-self-as-own-child-payment-profile', {childID})).success, false)
}

test('parents see only their own children, even after changing their member record', async () => {
  const nora = await phoneOf('member@example.org')
  assert.deepEqual(idsOf(await nora.request('wf-fetch-own-children')), [ivy, jonah])
  const yesterday = localDay(daysAgo(1))
  const {data} = await nora.request('wf-fetch-own-child-daily-tracking', {
    childID: String(jonah),
    startDate: yesterday,
    endDate: yesterday,
  })
  const naps = data.events.filter(({event_type}: {event_type: string}) => event_type === 'nap')
  assert.deepEqual(
    naps.map(({value}: {value: string}) => value),
    ['start', 'stop'],
  )

  await seesNothingOf(nora, tess)
  const sam = await (await phoneOf('sam@example.org')).read(`users/${uidOf('sam')}/wfIDs`)
  await assert.rejects(nora.write(`users/${uidOf('nora')}`, {wfIDs: sam}), /permission.denied/i)
  await nora.write(`users/${uidOf('nora')}`, {wfIDs: null, email: 'member@example.org'})
  await seesNothingOf(nora, tess)
  assert.deepEqual(idsOf(await nora.request('wf-fetch-own-children')), [ivy, jonah])
})

test('pages about a child open only from the app, and don’t contain the school’s internal notes', async () => {
  const nora = await phoneOf('member@example.org')
  const {data} = await nora.request('wf-fetch-own-child-forms', {childID: jonah})
  const plan = data.find(({formTemplate}: {formTemplate: {name: string}}) => formTemplate.name === 'Allergy Plan')
  assert.equal(plan.fields['What is your child allergic to?'], 'Peanuts')
  assert.doesNotMatch(JSON.stringify(data), /Remind the family/)
  assert.doesNotMatch(JSON.stringify(await nora.request('wf-fetch-own-child-forms', {childID: ivy})), /passport/)

  const page = await fetch(plan.formLink)
  assert.match(await page.text(), /Peanuts/)
  const others = plan.formLink.replace(`children/${jonah}/forms/${plan.id}`, `children/${tess}/forms/7011`)
  for (const address of [others, plan.formLink.split('?')[0]]) assert.equal((await fetch(address)).status, 403)

  await fetch(plan.formLink, {method: 'POST', body: new URLSearchParams({'q0.0': 'Peanuts and cashews'})})
  const admin = await phoneOf('priya@example.org')
  const forms = (await admin.request('wf-authenticated-api-call', {endpoint: '/api/v1/forms.json'})).data
  const {fields} = forms.find(({id}: {id: number}) => id === plan.id)
  assert.equal(fields['What is your child allergic to?'], 'Peanuts and cashews')
  assert.match(fields['Medicine expires on'], /Remind the family/)
})

test('a stranger who registers a parent’s address sees nothing, and loses the account to the parent', async () => {
  const stranger = await phoneOf('reid@example.org', {isNew: true})
  const uid = stranger.auth.currentUser?.uid
  await stranger.write(`users/${uid}`, {email: 'reid@example.org', firstName: 'Reid', type: 'parent'})
  const office = await phoneOf('priya@example.org')
  assert.doesNotMatch(JSON.stringify(await office.request('wf-link-user-accounts')), /Reid/)
  assert.equal((await stranger.request('wf-fetch-own-children')).success, false)
  assert.equal((await stranger.request('wf-fetch-user-profile-photo', {wfID: 101})).success, false)
  await seesNothingOf(stranger, jonah)

  const signIn = () => stranger.request('wf-sign-in-unauthenticated', credentials('reid@example.org'))
  await signIn()
  // A wrong number isn't accepted: it doesn't prove that the reader of the e-mail is the person who is signing in.
  await agree('reid@example.org', {message: 'enter 1'})
  assert.match((await signIn()).message, /open the link/)
  await agree('reid@example.org', await signIn())
  const {firebaseAuthToken, data} = await (await phoneOf('priya@example.org')).request(
    'wf-sign-in-unauthenticated',
    credentials('reid@example.org'),
  )
  assert.deepEqual([data.first_name, data.school_id, data.primaryRole], ['Reid', 4207, 'parent'])
  const parent = connect(server.origin)
  await signInWithCustomToken(parent.auth, firebaseAuthToken)
  assert.equal(parent.auth.currentUser?.uid, uid)
  const headers = {authorization: `Bearer ${await parent.auth.currentUser?.getIdToken()}`}
  const request = {method: 'POST', headers, body: JSON.stringify({databaseAppID: otterCreek})}
  const children = await (await fetch(`${server.origin}/api/wf-fetch-own-children`, request)).json()
  assert.deepEqual(idsOf(children), [ivy, jonah])
  await assert.rejects(phoneOf('reid@example.org'), /wrong-password|invalid-credential/)
  assert.notEqual((await stranger.request('wf-fetch-own-children')).success, true)
})

test('a removed parent who joins again sees no child until the accounts are linked again', async () => {
  const [office, sam] = [await phoneOf('priya@example.org'), await phoneOf('sam@example.org')]
  await office.write('users', {[uidOf('sam')]: null})
  assert.equal((await sam.request('wf-fetch-own-children')).success, false)
  assert.equal(await office.read(`wfChildren/${tess}/billingUserID`), null)
  await sam.write(`users/${uidOf('sam')}`, {email: 'sam@example.org', firstName: 'Sam', type: 'parent'})
  assert.equal((await sam.request('wf-fetch-own-children')).success, false)
  await office.request('wf-link-user-accounts')
  assert.deepEqual(idsOf(await sam.request('wf-fetch-own-children')), [tess])

  await office.write('users', {[uidOf('sam')]: null})
  // Signing in through the school links the accounts, even before Sam has joined the app again.
  await sam.request('wf-sign-in-unauthenticated', credentials('sam@example.org'))
  // Sam has no member record yet. Deleting a field of it doesn't count as leaving the app, so the link stays.
  await sam.write(`users/${uidOf('sam')}`, {'notifications/unopened': null})
  await sam.write(`users/${uidOf('sam')}`, {email: 'sam@example.org', firstName: 'Sam', type: 'parent'})
  assert.deepEqual(idsOf(await sam.request('wf-fetch-own-children')), [tess])
})

test('an app can be connected only by an admin of the school, who also has to invite the platform', async () => {
  const dan = await phoneOf('dan@example.org', {app: riverbend})
  const nora = await phoneOf('member@example.org', {app: riverbend})
  const terms = {legalTermsAccepted: 'All of it.', legalTermsAcceptanceTimestamp: new Date().toISOString()}
  const status = async () => (await dan.request('wf-check-integration')).status
  const connectAs = async (phone: Phone, email: string) =>
    (await phone.request('wf-authenticate-integration', {...credentials(email), ...terms})).success

  assert.equal(await connectAs(dan, 'member@example.org'), false)
  assert.equal(await connectAs(nora, 'dan@example.org'), false)
  assert.equal(await status(), 'NOT_CONNECTED')
  assert.equal(await connectAs(dan, 'dan@example.org'), true)
  await dan.request('wf-accept-invitation-vantilo-account')
  assert.equal(await status(), 'NO_INVITATION_ACCEPTED')
  assert.equal((await nora.request('wf-fetch-own-children')).success, false)

  const invite = (email: string) => submit('s/4311/users/new', {email, password, invited: platform.supportEmail})
  assert.equal((await invite('member@example.org')).status, 403)
  await dan.request('wf-accept-invitation-vantilo-account')
  assert.equal(await status(), 'NO_INVITATION_ACCEPTED')
  await invite('dan@example.org')
  await Promise.all([1, 2].map(() => dan.request('wf-accept-invitation-vantilo-account')))
  assert.equal(await status(), 'CONNECTED')

  assert.equal((await nora.request('wf-link-user-accounts')).success, false)
  assert.equal((await dan.request('wf-link-user-accounts')).data.newlyLinkedWFUsers.length, 2)
  assert.equal((await dan.request('wf-link-user-accounts')).data.newlyLinkedWFUsers.length, 0)
  assert.equal((await nora.read(`users/${uidOf('nora')}/wfIDs`)).wfUserID, 182)
  assert.deepEqual(idsOf(await nora.request('wf-fetch-own-children')), [901])
  assert.equal((await nora.request('wf-set-self-as-own-child-payment-profile', {childID: 901})).success, true)
  assert.equal(await nora.read('wfChildren/901/billingUserID'), uidOf('nora'))
})

test('a school can sign in to an existing account only after its owner has agreed by e-mail', async () => {
  // Riverbend's school lists Lucía as a parent. With the same account, she is the creator of the theatre's app. So the
  // school must not open this account by itself.
  const dan = await phoneOf('dan@example.org', {app: riverbend})
  const signIn = () => dan.request('wf-sign-in-unauthenticated', credentials('lucia@example.org'))
  const linkMailed = async () => {
    const sent: {to: string; link?: string}[] = await (await fetch(`${server.origin}/local/outbox`)).json()
    return sent.find(({to, link}) => to === 'lucia@example.org' && link?.includes('school'))?.link ?? ''
  }
  assert.deepEqual([(await signIn()).success, (await signIn()).firebaseAuthToken], [false, undefined])
  const link = await linkMailed()
  // Opening the link is not enough, since security scanners open the links in e-mails, too.
  assert.match(await (await fetch(link)).text(), /Riverbend Little Oars/)
  assert.equal((await signIn()).success, false)
  const linkWithWrongCode = link.replace(/code=./, 'code=')
  assert.equal((await fetch(linkWithWrongCode, {method: 'POST'})).status, 400)
  assert.equal((await signIn()).success, false)

  await agree('lucia@example.org', await signIn())
  const lucia = connect(server.origin)
  await signInWithCustomToken(lucia.auth, (await signIn()).firebaseAuthToken)
  assert.equal(lucia.auth.currentUser?.uid, uidOf('lucia'))
  assert.equal((await fetch(link)).status, 400)
})

test('a school can’t get access to another school through a shared e-mail address', async () => {
  const {email} = alex
  const requestSignIn = (school: Phone) => school.request('wf-sign-in-unauthenticated', credentials(email))
  const signInAt = async (school: Phone) => phoneOf(email, {token: (await requestSignIn(school)).firebaseAuthToken})
  const [rowers, office] = [await phoneOf('dan@example.org', {app: riverbend}), await phoneOf('priya@example.org')]
  const stranger = await signInAt(rowers)
  const uid = stranger.auth.currentUser?.uid
  const join = (phone: Phone) => phone.write(`users/${uid}`, {email, firstName: 'Alex', type: 'parent'})
  // Riverbend's school has created this account, so the account can't join Otter Creek's app yet.
  await assert.rejects(join(stranger), /permission.denied/i)
  await office.request('wf-link-user-accounts')
  assert.equal((await stranger.request('wf-fetch-own-children')).success, false)

  await agree(email, await requestSignIn(office))
  const parent = await signInAt(office)
  assert.equal(parent.auth.currentUser?.uid, uid)
  await join(parent)
  assert.equal((await parent.request('wf-fetch-own-children')).data.length, 1)
  assert.notEqual((await stranger.request('wf-fetch-own-children')).success, true)
})

test('a parent at two schools keeps one account for both, even after changing its address and password', async () => {
  const [rowers, office] = [await phoneOf('dan@example.org', {app: riverbend}), await phoneOf('priya@example.org')]
  const signIn = (school: Phone) => school.request('wf-sign-in-unauthenticated', credentials('nora.two@example.org'))
  const enter = async (school: Phone) => {
    const {firebaseAuthToken: token} = await signIn(school)
    return token ? await phoneOf('', {token}) : null
  }
  const first = await enter(rowers)
  const uid = first?.auth.currentUser?.uid
  await agree('nora.two@example.org', await signIn(office))
  // Her consent by e-mail has made her the account's owner. So the first school needs her consent, too.
  await agree('nora.two@example.org', await signIn(rowers))
  const phone = await enter(rowers)
  assert.deepEqual([phone?.auth.currentUser?.uid, (await enter(office))?.auth.currentUser?.uid], [uid, uid])

  if (phone?.auth.currentUser) await updateEmail(phone.auth.currentUser, 'nora.three@example.org')
  assert.equal((await enter(office))?.auth.currentUser?.uid, uid)
  await resetPassword('nora.three@example.org')
  await agree('nora.three@example.org', await signIn(office))
  assert.equal((await enter(office))?.auth.currentUser?.uid, uid)
  assert.equal((await phoneOf('nora.three@example.org')).auth.currentUser?.uid, uid)

  // Somebody else has her former address now.
  const email = 'nora.two@example.org'
  await phoneOf(email, {isNew: true})
  await resetPassword(email)
  const stranger = await phoneOf(email)
  await stranger.write(`users/${stranger.auth.currentUser?.uid}`, {email, firstName: 'Bob', type: 'parent'})
  await office.request('wf-link-user-accounts')
  assert.equal((await stranger.request('wf-fetch-own-children')).success, false)
})

test('an invited person who signs in through the school gets privileges only with the invitation’s code', async () => {
  const [office, email] = [await phoneOf('priya@example.org'), 'hana@example.org']
  const account = {internalAdminNote: 'Stands in for Priya', privileges: {EditUserGroups: true}}
  await office.request('send-invitations', {commaSeparatedEmails: email, account})
  const [{text}] = await (await fetch(`${server.origin}/local/outbox`)).json()

  const {firebaseAuthToken: token} = await office.request('wf-sign-in-unauthenticated', credentials(email))
  const hana = await phoneOf('', {token})
  const uid = hana.auth.currentUser?.uid
  await hana.write(`users/${uid}`, {email, firstName: 'Hana', type: 'parent'})
  const visibleToAdmins = async () => {
    const recordIn = async (list: string) => (await get(ref(office.database, `${list}/${otterCreek}/${uid}`))).val()
    const [{internalAdminNote}, {privileges}] = await Promise.all(['memberDetails', 'memberRecords'].map(recordIn))
    return {internalAdminNote, privileges}
  }
  assert.deepEqual(await visibleToAdmins(), {...account, privileges: undefined})
  await hana.request('get-user-from-invitation-code', {code: /code: (\w+)/.exec(text)?.[1]})
  assert.deepEqual(await visibleToAdmins(), account)
})

test('a parent who lost her account through a mistyped address gets a new one, and nobody else sees the child', async () => {
  const office = await phoneOf('priya@example.org')
  const email = 'marta.sandoval@example.org'
  const signIn = () => office.request('wf-sign-in-unauthenticated', credentials(email))
  const join = (phone: Phone) =>
    phone.write(`users/${phone.auth.currentUser?.uid}`, {email, firstName: 'Marta', type: 'parent'})
  const parent = await phoneOf('', {token: (await signIn()).firebaseAuthToken})
  await join(parent)
  assert.equal((await parent.request('wf-fetch-own-children')).data.length, 1)
  if (parent.auth.currentUser) await updateEmail(parent.auth.currentUser, 'mistyped@example.org')
  await resetPassword('mistyped@example.org')
  const stranger = await phoneOf('mistyped@example.org')
  assert.equal((await stranger.request('wf-fetch-own-children')).success, false)

  assert.match((await signIn()).message, /create another account, with marta/)
  await join(await phoneOf(email, {isNew: true}))
  await agree(email, await signIn())
  const again = await phoneOf('', {token: (await signIn()).firebaseAuthToken})
  assert.equal((await again.request('wf-fetch-own-children')).data.length, 1)
})

test('admins’ requests reach only the connected school', async () => {
  const admin = await phoneOf('priya@example.org')
  const request = (endpoint: string, more = {}) => admin.request('wf-authenticated-api-call', {endpoint, ...more})
  const subject = {id: '4311', type: 'School'}
  // Requests for records of another school, and requests that the server never passes on to Wrenfield.
  const refused: [endpoint: string, more?: object][] = [
    ['/api/v1/children/901.json'],
    ['/api/v1/users/181.json'],
    ['/classrooms/21/posts.json'],
    ['/api/v1/children/901.json', {method: 'put', jsonBody: '{"notes": "Hello"}'}],
    ['/api/v1/children/../schools.json'],
    ['/api/v1/children.json?school_id=4311'],
    ['/api/v1/children/501.json', {method: 'delete'}],
    ['/api/v1/children.json', {paramStringToAppend: '&session_id=all&school_id=4311'}],
    ['/api/v1/users.json', {paramStringToAppend: '&session_id=all'}],
    ['/api/v1/children/501.json', {method: 'put', jsonBody: '{"parent_ids": [103]}'}],
    [
      '/frontend/announcements.json',
      {method: 'post', jsonBody: JSON.stringify({announcement: {subject, title: 'Hi'}})},
    ],
  ]
  for (const [endpoint, more] of refused) assert.equal((await request(endpoint, more)).success, false, endpoint)

  // With `session_id=all`, the reply also contains the children of other school years.
  const current = idsOf(await request('/api/v1/children.json'))
  const all = idsOf(await request('/api/v1/children.json', {paramStringToAppend: '&session_id=all'}))
  assert.ok(current.length >= 25 && all.length > current.length && !all.includes(901))

  const allergies = 'Peanuts and cashews'
  await request(`/api/v1/children/${jonah}.json`, {method: 'put', jsonBody: JSON.stringify({allergies})})
  const nora = await phoneOf('member@example.org')
  const [, child] = (await nora.request('wf-fetch-own-children')).data
  assert.deepEqual([child.first_name, child.allergies], ['Jonah', allergies])
  assert.equal((await nora.request('wf-authenticated-api-call', {endpoint: '/api/v1/children.json'})).success, false)

  await admin.write(`users/${uidOf('sam')}`, {privileges: {Commerce: true}})
  const sam = await phoneOf('sam@example.org')
  const mayRead = async (endpoint: string) => (await sam.request('wf-authenticated-api-call', {endpoint})).success
  assert.equal(await mayRead(`/api/v1/children/${jonah}.json`), true)
  const childrenForBilling = await sam.request('wf-authenticated-api-call', {endpoint: '/api/v1/children.json'})
  assert.doesNotMatch(JSON.stringify(childrenForBilling), /Peanuts/)
  assert.equal(await mayRead('/classrooms/all/posts.json'), false, 'payments admins can’t read the posts of classrooms')
})

test('members are notified exactly once of each announcement that the school makes outside the app', {
  timeout: 20_000,
}, async () => {
  const [admin, nora] = [await phoneOf('priya@example.org'), await phoneOf('member@example.org')]
  const titles = async () => {
    const entries: {title: string; stripeInvoiceID?: string}[] = Object.values(
      (await nora.read(`users/${uidOf('nora')}/notifications/all`)) ?? {},
    )
    return entries.filter(entry => !entry.stripeInvoiceID).map(({title}) => title)
  }
  const announce = (title: string, email = 'priya@example.org', body = 'See you there.') =>
    submit('s/4207/announcements/new', {email, password, title, body})

  const old = await titles()
  await announce('Before anybody listened')
  assert.equal((await nora.request('wf-enable-recurring-announcement-listener')).success, false)
  await admin.request('wf-enable-recurring-announcement-listener')
  assert.equal((await announce('From a parent', 'member@example.org')).status, 403)
  // This announcement is written in the app, which notifies its members itself. So the server skips it.
  const announcement = {subject: {id: '4207', type: 'School'}, title: 'From the app', body: ''}
  await admin.request('wf-authenticated-api-call', {
    endpoint: '/frontend/announcements.json',
    method: 'post',
    jsonBody: JSON.stringify({announcement}),
  })
  // This announcement is longer than a notification may be.
  await announce('Snow day', 'priya@example.org', 'Snow! '.repeat(5000))
  await announce('Last one')
  while (!(await titles()).includes('Last one')) await wait(100)
  assert.deepEqual(await titles(), [...old, 'Snow day', 'Last one'])
})

test('when the school corrects an e-mail address or gives it to another person, nobody gets a wrong account', async () => {
  await server.close()
  // Without access rules, so that the test can change the school's records.
  server = await openServer({seed: demo, rules: open})
  const {database} = connect(server.origin)
  const storePerson = (id: number, email: string) =>
    update(ref(database, 'wrenfield/schools/4207/users'), {[id]: JSON.stringify({...alex, id, email})})
  const office = await phoneOf('priya@example.org')
  const signIn = (email: string) => office.request('wf-sign-in-unauthenticated', credentials(email))
  const enter = async (email: string) => {
    const phone = await phoneOf('', {token: (await signIn(email)).firebaseAuthToken})
    await phone.write(`users/${phone.auth.currentUser?.uid}`, {email, firstName: 'Alex', type: 'parent'})
    return phone
  }

  await storePerson(198, 'mistyped@example.org')
  const uid = (await enter('mistyped@example.org')).auth.currentUser?.uid
  await storePerson(198, 'desk@example.org')
  const corrected = await signIn('desk@example.org')
  assert.equal((await phoneOf('', {token: corrected.firebaseAuthToken})).auth.currentUser?.uid, uid)
  assert.equal(await office.read(`users/${uid}/email`), 'desk@example.org')
  await assert.rejects(resetPassword('mistyped@example.org'), /user-not-found/)

  // The account's owner confirms the address. Then the school gives the address to another parent, and no longer has
  // one for the account's owner.
  await resetPassword('desk@example.org')
  const former = await phoneOf('desk@example.org')
  await storePerson(198, 'unknown')
  await storePerson(102, 'desk@example.org')
  await office.request('wf-link-user-accounts')
  assert.equal((await former.request('wf-fetch-own-children')).success, false)
  const signInReply = await signIn('desk@example.org')
  for (const number of ['1', '2', '3']) await agree('desk@example.org', {message: `enter ${number}`})
  assert.equal((await agree('desk@example.org', signInReply)).status, 400, 'nobody can try all numbers')
  await agree('desk@example.org', await signIn('desk@example.org'))
  assert.deepEqual(idsOf(await (await enter('desk@example.org')).request('wf-fetch-own-children')), [ivy, jonah])
  await assert.rejects(phoneOf('desk@example.org'), /wrong-password/)
  assert.notEqual((await former.request('wf-fetch-own-children')).success, true)
})

test('when the school swaps the e-mail addresses of two people, their accounts swap them, too', async () => {
  const {database} = connect(server.origin)
  const signInAs = async (emails: string[]) => {
    const people = emails.map((email, n) => [301 + n, JSON.stringify({...alex, id: 301 + n, email})])
    await update(ref(database, 'wrenfield/schools/4207/users'), Object.fromEntries(people))
    const users: [uid?: string, email?: string | null][] = []
    for (const email of emails) {
      const {firebaseAuthToken: token} = await (await phoneOf('priya@example.org')).request(
        'wf-sign-in-unauthenticated',
        credentials(email),
      )
      const {currentUser} = (await phoneOf('', {token})).auth
      users.push([currentUser?.uid, currentUser?.email])
    }
    return users
  }
  const [ada, bo] = ['ada@example.org', 'bo@example.org']
  const [[first], [second]] = (await signInAs([ada, bo])) as [[string], [string]]
  assert.deepEqual(await signInAs([bo, ada]), [
    [first, bo],
    [second, ada],
  ])
})

test('when the school corrects an e-mail address, the parent’s new account is linked, but no stranger’s', async () => {
  const [office, {database}] = [await phoneOf('priya@example.org'), connect(server.origin)]
  const correct = (id: number, email: string) =>
    update(ref(database, 'wrenfield/schools/4207/users'), {[id]: JSON.stringify({...alex, id, email})})
  const joinAs = async (email: string) => {
    await phoneOf(email, {isNew: true})
    await resetPassword(email)
    const phone = await phoneOf(email)
    await phone.write(`users/${phone.auth.currentUser?.uid}`, {email, firstName: 'Alex', type: 'parent'})
    await office.request('wf-link-user-accounts')
    return phone
  }
  await correct(103, 'sam.novak@example.org')
  assert.deepEqual(idsOf(await (await joinAs('sam.novak@example.org')).request('wf-fetch-own-children')), [tess])

  // The school corrects Lucía's address to lucia.two@example.org, and she gives her account the same address. Then she
  // changes it to lucia.three@example.org. So the next account with lucia.two@example.org belongs to a stranger.
  await correct(104, 'lucia.two@example.org')
  for (const [before, email] of [
    ['lucia@example.org', 'lucia.two@example.org'],
    ['lucia.two@example.org', 'lucia.three@example.org'],
  ] as const) {
    const {auth} = await phoneOf(before)
    if (auth.currentUser) await updateEmail(auth.currentUser, email)
    await resetPassword(email)
  }
  assert.equal((await (await joinAs('lucia.two@example.org')).request('wf-fetch-own-children')).success, false)
})

test('when an app changes to another school, the former school loses access to the accounts it created', async () => {
  const office = await phoneOf('priya@example.org')
  const signIn = (school: Phone) => school.request('wf-sign-in-unauthenticated', credentials('hana@example.org'))
  const hana = await phoneOf('', {token: (await signIn(office)).firebaseAuthToken})
  await hana.write(`users/${hana.auth.currentUser?.uid}`, {email: 'hana@example.org', firstName: 'Hana'})
  const terms = {legalTermsAccepted: 'All of it.', legalTermsAcceptanceTimestamp: new Date().toISOString()}
  // Riverbend's app is connected to Otter Creek's school, too. Then Otter Creek's app changes to Riverbend's school.
  const rowers = await phoneOf('dan@example.org', {app: riverbend})
  assert.equal(
    (await rowers.request('wf-authenticate-integration', {...credentials('priya@example.org'), ...terms})).success,
    true,
  )
  assert.equal((await signIn(rowers)).success, true)
  assert.equal(
    (await office.request('wf-authenticate-integration', {...credentials('dan@example.org'), ...terms})).success,
    true,
  )
  assert.match((await signIn(rowers)).message, /open the link/)
  assert.equal(await hana.auth.currentUser?.getIdToken(true).catch(() => 'signed out'), 'signed out')
})
