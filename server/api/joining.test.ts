import assert from 'node:assert/strict'
import {createServer} from 'node:http'
import type {AddressInfo} from 'node:net'
import {test} from 'node:test'
import type {AccountType, GlobalConfig, Member, PortalMetadata} from '#/core/records'
import {read} from '../records.ts'
import {type Person, uidOf} from '../seeds/people.ts'
import {markAppsAsClaimed, redeemInvitations} from './joining.ts'
import {cleanUpAfterRemovedMembers} from './leaving.ts'
import {isPublic, readPage} from './publicWeb.ts'
import {limitGuesses} from './rateLimits.ts'
import {appID, inSchool, openSchool} from './testSchool.ts'

const succeeds = async (reply: Promise<unknown>) => ((await reply) as {success?: boolean}).success === true

test('a passcode ignores case and spaces, and an empty one unlocks nothing', async () => {
  const {sendRequest, records} = openSchool()
  const unlock = (databaseAppID: string, passcode?: string) =>
    succeeds(sendRequest('nora', 'try-to-unlock-app', {databaseAppID, passcode}))
  assert.deepEqual(
    [await unlock('OldMillPlayers', ' curtain '), await unlock('OldMillPlayers', 'curtains')],
    [true, false],
  )
  // Maple Hollow has no passcode. A passcode that consists only of spaces counts as none.
  records.update({'/apps/RiverbendRowing/security/lockedPasscode': ' '})
  for (const empty of [undefined, '', ' ']) {
    assert.deepEqual([await unlock(appID, empty), await unlock('RiverbendRowing', empty)], [false, false])
  }
  assert.equal(
    await succeeds(sendRequest('nora', 'try-to-unlock-accountType', {accountType: 'faculty', passcode: 'chalk'})),
    true,
  )
})

test('too many wrong passcodes block this device for ten minutes, but neither invited people nor others in the network', async () => {
  const {sendRequest, advanceTime, records} = openSchool()
  records.update({'/apps/RiverbendRowing/security/lockedPasscode': 'river'})
  const enter = (person: Person, passcode: string) =>
    sendRequest(person, 'try-to-unlock-app', {databaseAppID: 'RiverbendRowing', passcode})
  for (let n = 0; n < 8; n++) assert.equal(await succeeds(enter('nora', `WRONG${n}`)), false)
  assert.match(JSON.stringify(await enter('nora', 'river')), /wait ten minutes/)
  // This is the code of an invitation.
  assert.equal(await succeeds(enter('nora', ' oars2468 ')), true)
  assert.equal(await succeeds(enter('dan', 'river')), true)
  advanceTime(11 * 60_000)
  assert.equal(await succeeds(enter('nora', 'river')), true)

  // Sign-ins to the school service are limited, too. Additional spaces after the e-mail address don't evade the limit.
  const signIn = (spaces: number) => {
    const guessed = {email: `priya@example.org${' '.repeat(spaces)}`, encryptedPassword: 'a guess'}
    return sendRequest('nora', 'wf-sign-in-unauthenticated', {databaseAppID: 'OtterCreekElementary', ...guessed})
  }
  for (let n = 0; n < 8; n++) assert.match(JSON.stringify(await signIn(n)), /knows no account/)
  assert.match(JSON.stringify(await signIn(8)), /wait ten minutes/)
})

test('many different wrong passcodes block a network, but the same wrong one from many devices doesn’t', () => {
  const {context} = openSchool()
  const enter = (device: number, guess: string) =>
    limitGuesses({...context, ip: 'the hall', device: `${device}`}, 'the school', guess, () => guess === 'river')
  for (let n = 0; n < 300; n++) assert.equal(enter(n, 'rivet'), false)
  assert.equal(enter(0, 'river'), true)
  // The limit is 200 different wrong passcodes, and "rivet" was the first.
  for (let n = 0; n < 199; n++) enter(1000 + n, `guess ${n}`)
  assert.throws(() => enter(0, 'river'), /in your network/)
})

test('an invitation is mailed with a code that finds it, and is removed when the person joins', async () => {
  const {sendRequest, records, sent} = openSchool()
  records.triggers.add(writes => redeemInvitations(records, writes))
  const account = {type: 'ANY_ACCOUNT_TYPE', groups: {choir: true}, privileges: {EditUserGroups: true}}
  const commaSeparatedEmails = 'ellis@example.org,HELP@example.org,nora@,member@example.org,help@example.org'
  assert.equal(await succeeds(sendRequest('theo', 'send-invitations', {commaSeparatedEmails, account})), true)
  // The other three get no e-mail: an invalid address, the address of a member, and a repeated one.
  assert.deepEqual(
    sent.map(({to}) => to),
    ['ellis@example.org', 'HELP@example.org'],
  )
  assert.equal(await sendRequest('nora', 'check-if-pending-user-invitations-exist'), true)
  const invalidRequest = {commaSeparatedEmails: 'odd@example.org', account: {phoneNumber: {a: 1}}}
  assert.equal(await succeeds(sendRequest('theo', 'send-invitations', invalidRequest)), false)

  const invitationEmail = sent[1]
  const code = /code: (\w+)/.exec(invitationEmail?.kind === 'email' ? invitationEmail.text : '')?.[1]
  // The address of Ellis's account is help@example.org.
  const {user} = (await sendRequest('ellis', 'get-user-from-invitation-code', {code})) as {
    user: Member & {invitationKey: string}
  }
  const {email, type, groups, privileges, invitationKey} = user
  assert.deepEqual(
    {email, type, groups, privileges},
    {
      email: 'HELP@example.org',
      type: undefined,
      groups: {choir: true},
      privileges: {EditUserGroups: true},
    },
  )

  // Despite its name, this endpoint only reports whether the invitation was used.
  const isRedeemed = () => succeeds(sendRequest('nora', 'redeem-user-invitation', {invitationKey}))
  assert.equal(await isRedeemed(), false)
  // An interrupted sign-up has stored only the e-mail address. Ellis must start again, and still needs the invitation.
  const ellis = inSchool(`users/${uidOf('ellis')}`)
  records.update({[ellis]: {email: 'help@example.org'}})
  assert.equal(await isRedeemed(), false)
  records.update({[`${ellis}/firstName`]: 'Ellis'})
  assert.equal(await isRedeemed(), true)
  assert.deepEqual(records.get(`${ellis}/privileges`), {EditUserGroups: true})
  assert.equal(await succeeds(sendRequest('ellis', 'get-user-from-invitation-code', {code})), false)

  // The server ignores the address in this request. So Nora can neither remove the invitation of somebody else, nor
  // find out that Dan is a member.
  const removeInvitation = (email: string) => sendRequest('nora', 'mark-user-invitation-as-unused', {email})
  assert.deepEqual(await removeInvitation('ellis@example.org'), await removeInvitation('dan@example.org'))
  assert.equal(await sendRequest('nora', 'check-if-pending-user-invitations-exist'), true)
})

test('only the invited account gets the privileges, after it has entered the code and stored its profile', async () => {
  const {sendRequest, records} = openSchool()
  records.triggers.add(writes => redeemInvitations(records, writes))
  const [invitation, ellis] = [inSchool('userInvitations/users/first'), inSchool(`users/${uidOf('ellis')}`)]
  const privileges = {ManageUsers: true, PushNotifications: {groups: {choir: true}}}
  const invite = (email: string) =>
    records.update({[invitation]: {email, privileges}, [`/invitationCodes/${appID}/FIRST`]: 'first'})
  const join = (profile: object) => records.update({[ellis]: {email: 'help@example.org', ...profile}})

  invite('help@example.org')
  await sendRequest(null, 'get-user-from-invitation-code', {code: 'FIRST'})
  await sendRequest('nora', 'get-user-from-invitation-code', {code: 'FIRST'})
  join({})
  assert.equal(records.get(`${ellis}/privileges`), null)

  // Until the profile is stored, an admin can still withdraw the whole invitation.
  await sendRequest('ellis', 'get-user-from-invitation-code', {code: 'FIRST'})
  assert.equal(records.get(`${ellis}/privileges`), null)
  assert.notEqual(records.get(invitation), null)
  records.update({[`${ellis}/type`]: 'parent'})
  assert.deepEqual(records.get(`${ellis}/privileges`), privileges)
  assert.equal(records.get(invitation), null)

  // The admin meant somebody else, and corrects the address before the person with the code has joined.
  records.update({[ellis]: null})
  invite('help@example.org')
  await sendRequest('ellis', 'get-user-from-invitation-code', {code: 'FIRST'})
  records.update({[`${invitation}/email`]: 'right@example.org'})
  join({type: 'parent'})
  assert.equal(records.get(`${ellis}/privileges`), null)
  assert.notEqual(records.get(invitation), null)
})

test('a parent who is invited as a teacher gets the privileges at once, and the account type with the same code', async () => {
  const {sendRequest, records} = openSchool()
  records.triggers.add(writes => redeemInvitations(records, writes))
  const [invitation, nora] = [inSchool('userInvitations/users/nora'), inSchool(`users/${uidOf('nora')}`)]
  const invited = {email: 'Member@example.org', type: 'faculty', privileges: {EditUserGroups: true}}
  records.update({[invitation]: invited, [`/invitationCodes/${appID}/CHALK2`]: 'nora'})
  await sendRequest('nora', 'get-user-from-invitation-code', {code: 'CHALK2'})
  assert.deepEqual(records.get(`${nora}/privileges`), {EditUserGroups: true})
  // If an admin takes these privileges away, Nora doesn't get them back when she changes her account type.
  records.update({[`${nora}/privileges`]: null})
  const unlock = (person: Person, accountType: string) =>
    succeeds(sendRequest(person, 'try-to-unlock-accountType', {accountType, passcode: 'chalk2'}))
  assert.deepEqual(
    [await unlock('dan', 'faculty'), await unlock('nora', 'student'), await unlock('nora', 'faculty')],
    [false, false, true],
  )
  records.update({[`${nora}/type`]: 'faculty'})
  assert.deepEqual([records.get(`${nora}/privileges`), records.get(invitation)], [null, null])
})

test('a removed member can’t return with an old invitation that they never used', async () => {
  const {sendRequest, records, sent} = openSchool()
  records.triggers.add((writes, before) => cleanUpAfterRemovedMembers(records, writes, before))
  const [member, invitation] = [inSchool(`users/${uidOf('ellis')}`), inSchool('userInvitations/users/theirs')]
  // The removed paths are relative to the member's record: '' is the whole record.
  const cases: [profile: object, removedPaths: string[], isCodeValid: boolean][] = [
    // An interrupted sign-up can start again.
    [{}, [''], true],
    [{type: 'parent'}, [''], false],
    // Instead of the record, an admin can delete all of its fields.
    [{type: 'parent'}, ['/email', '/type'], false],
  ]
  for (const [profile, removedPaths, isCodeValid] of cases) {
    records.update({
      [invitation]: {email: 'Help@example.org', privileges: {ManageUsers: true}},
      [`/invitationCodes/${appID}/THEIRS`]: 'theirs',
      [member]: {email: 'help@example.org', ...profile},
    })
    records.update(Object.fromEntries(removedPaths.map(path => [member + path, null])))
    assert.equal(await succeeds(sendRequest('ellis', 'get-user-from-invitation-code', {code: 'THEIRS'})), isCodeValid)
  }

  // A new invitation gives Ellis its own privileges, not those of the old one.
  records.triggers.add(writes => redeemInvitations(records, writes))
  const account = {privileges: {EditUserGroups: true}}
  await sendRequest('theo', 'send-invitations', {commaSeparatedEmails: 'HELP@example.org', account})
  const code = /code: (\w+)/.exec(JSON.stringify(sent))?.[1]
  assert.equal(await succeeds(sendRequest('ellis', 'get-user-from-invitation-code', {code})), true)
  records.update({[member]: {email: 'help@example.org', type: 'parent'}})
  assert.deepEqual(records.get(`${member}/privileges`), account.privileges)
})

test('a new app has everything that its first screens need, and an app counts as unclaimed until it has an owner', async () => {
  const {sendRequest, records, context} = openSchool()
  const {appID: newAppID} = (await sendRequest('nora', 'create-new-app', {
    name: ' Chess Club ',
    description: 'We play on Mondays. This app will have screens for Openings, Results. Write to chess@example.org.',
    communityType: 'clubTeam',
    color: '#123456',
    portals: null,
    source: '[did not ask]',
    userAccountTypes: [{key: 'member', title: 'Member', icon: 'person'}],
    extraMetadata: {},
    metaAppID: 'lindenleaf',
    empty: true,
  })) as {appID: string}
  const app = `/apps/${newAppID}`
  assert.deepEqual(records.get(`/appsMetadata/${newAppID}`), {
    name: 'Chess Club',
    communityType: 'clubTeam',
    public: false,
    locked: false,
  })
  assert.equal(records.get(`/metaApps/lindenleaf/apps/${newAppID}`), true)
  const {names, colors} = read<GlobalConfig>(records, `${app}/content/globalConfig`) ?? {}
  assert.deepEqual(
    [names, colors?.navbar, typeof colors?.bannerMessage?.fun],
    [{full: 'Chess Club', nickname: 'Chess Club'}, '#123456', 'string'],
  )
  assert.equal(records.get(`${app}/content/bannerMessage/active`), 'no')
  const screens = read<Record<string, PortalMetadata>>(records, `${app}/content/allPortals/metadata`) ?? {}
  const home = read<AccountType>(records, `${app}/userAccountConfig/accountTypes/member`)?.defaultPortals
  assert.deepEqual(
    home?.map(name => screens[name]?.txtName),
    ['About Us', 'Openings', 'Results', 'Contact Us', 'Community Board'],
  )
  assert.deepEqual(records.get(`${app}/content/defaultPortals/member`), home)

  const flag = '/apps/LarkspurMontessori/content/globalConfig/appIsUnclaimed'
  const creator = '/appsMetadata/LarkspurMontessori/creator'
  // Changes nothing, since this app has no owner yet.
  await sendRequest('nora', 'mark-app-as-claimed', {databaseAppID: 'LarkspurMontessori'})
  // Robin is one of the platform's staff. An app that staff have created has no owner yet.
  records.update({[creator]: uidOf('robin')})
  markAppsAsClaimed(context)
  assert.equal(records.get(flag), true)
  records.update({[creator]: uidOf('nora')})
  markAppsAsClaimed(context)
  assert.equal(records.get(flag), null)
})

test('only public websites can be read: neither host names nor redirects lead into the local network', async () => {
  const privateIPs = [
    '127.0.0.1',
    '10.0.0.1',
    '169.254.169.254',
    '192.168.1.1',
    '::1',
    'fd00::1',
    '::ffff:127.0.0.1',
    '2002:7f00:1::',
  ]
  assert.deepEqual([...privateIPs, '9.9.9.9', '2620:fe::fe'].filter(isPublic), ['9.9.9.9', '2620:fe::fe'])

  let visits = 0
  // Like an old website: "Школа", in an encoding that only the page declares.
  const page = '<meta charset="windows-1251"><title>\xd8\xea\xee\xeb\xe0</title>'
  const server = createServer((request, response) => {
    visits++
    const redirect = {location: `http://127.0.0.2:${port}/`}
    if (request.url === '/redirect') response.writeHead(302, redirect).end()
    else response.writeHead(200, {'content-type': 'text/html'}).end(Buffer.from(page, 'latin1'))
  })
  await new Promise<void>(ready => server.listen(0, '127.0.0.1', ready))
  const {port} = server.address() as AddressInfo
  try {
    await assert.rejects(readPage(`http://127.0.0.1:${port}/`))
    await assert.rejects(readPage(`http://localhost:${port}/`))
    await assert.rejects(readPage('file:///etc/hostname'))
    assert.equal(visits, 0)
    // Allows the test's own server, but not the address to which it redirects.
    const mayReach = (ip: string) => ip === '127.0.0.1'
    assert.match((await readPage(`http://127.0.0.1:${port}/`, mayReach)).html, /<title>Школа</)
    await assert.rejects(readPage(`http://127.0.0.1:${port}/redirect`, mayReach))
    assert.equal(visits, 2)
  } finally {
    server.close()
  }
})
