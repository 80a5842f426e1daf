import {clientAs} from './testClients'

const emails = (members: {email?: string}[] | null) => members?.map(({email}) => email)

test('staff are in the list of members only for other staff, unless the caller asks for them', async () => {
  const [robin, theo] = [await clientAs('staff@example.org'), await clientAs('admin@example.org')]
  await robin.Database.writeUserData({firstName: 'Robin', email: 'staff@example.org'})
  // The arguments of `fetchAllUsers` are `includeSuperAdmins` and `alwaysIncludeStaff`. Super admins are the staff.
  const all = await robin.Database.fetchAllUsers()
  expect(all?.filter(({isSuperAdmin}) => isSuperAdmin).map(({firstName}) => firstName)).toEqual(['Robin'])
  expect(emails(await robin.Database.fetchAllUsers(false))).not.toContain('staff@example.org')
  expect(emails(await theo.Database.fetchAllUsers())).toEqual(
    emails(all ?? [])?.filter(email => email !== 'staff@example.org'),
  )
  expect(emails(await theo.Database.fetchAllUsers(false, true))).toEqual(emails(all))
})

test('admins who manage members can read everything about a member except the inbox', async () => {
  const {Database, records} = await clientAs('admin@example.org')
  const nora = (await Database.fetchAllUsers())?.find(({email}) => email === 'member@example.org')
  expect(nora).toMatchObject({firstName: 'Nora', type: 'parent', groups: {choir: true}})
  expect(nora?.notifications?.all).toBeUndefined()
  await records.merge(`/apps/MapleHollowSchool/users/${nora?.uid}/tasks/done`, {customizeHomeScreen: true})
  expect(await Database.fetchTasks(nora?.uid)).toEqual({done: {customizeHomeScreen: true}})
  const inbox = `/apps/MapleHollowSchool/users/${nora?.uid}/notifications/all`
  jest.spyOn(console, 'warn').mockImplementation()
  await expect(records.read(inbox)).rejects.toThrow(/permission_denied/i)
})

test('admins can change members and invitations', async () => {
  const {Database} = await clientAs('dan@example.org', 'RiverbendRowing')
  const [invitation] = (await Database.fetchAllUserInvitations()) ?? []
  const member = (await Database.fetchAllUsers())?.find(({email}) => email === 'member@example.org')

  for (const [uid, isInvitation] of [
    [member?.uid, false],
    [invitation?.uid, true],
  ] as const) {
    await Database.setUserName('Wren', 'Hall', uid, isInvitation)
    await Database.setUserType('member', uid, isInvitation)
    await Database.setUserGroup('eights', true, uid, isInvitation)
    await Database.setUserGroup('sculls', true, uid, isInvitation)
    await Database.setUserPrivileges(null, uid, isInvitation)
  }
  await Database.setUserGroup('eights', false, member?.uid)

  const changed = {firstName: 'Wren', lastName: 'Hall', type: 'member'}
  const [changedInvitation] = (await Database.fetchAllUserInvitations()) ?? []
  expect(changedInvitation).toMatchObject({...changed, groups: {eights: true, sculls: true}, email: 'wren@example.org'})
  expect(changedInvitation).not.toHaveProperty('privileges')
  const changedMember = await Database.fetchUserByID(member?.uid ?? '')
  expect(changedMember).toMatchObject({...changed, groups: {sculls: true}, email: 'member@example.org'})

  await Database.deleteUser(invitation?.uid, true)
  // Another admin, whose list still shows the deleted invitation, can't change it. Deleting it again does no harm.
  jest.spyOn(console, 'warn').mockImplementation()
  await expect(Database.setUserType('member', invitation?.uid, true)).rejects.toThrow(/permission_denied/i)
  await Database.deleteUser(invitation?.uid, true)
  expect(await Database.fetchAllUserInvitations()).toBeNull()
})

test('a removed member who joins again has none of their old privileges', async () => {
  const [theo, priya] = [await clientAs('admin@example.org'), await clientAs('priya@example.org')]
  const uid = priya.auth.currentUser?.uid ?? ''
  await theo.Database.setUserPrivileges({EditDefaultPortals: true}, uid)
  // This makes Priya's home screen the default for all new members.
  await priya.Database.setDefaultPortalsConfig({trackOneHomeScreenForAllDefaults: true, userToTrack: uid})

  await theo.Database.deleteUser(uid)
  // Priya joins again: whoever stores an e-mail in their member record becomes a member.
  await priya.Database.setUserEmail('priya@example.org')
  jest.spyOn(console, 'warn').mockImplementation()
  // Null leaves the screen's metadata as it is: only its content would change.
  await expect(priya.Database.updatePortal(null, {title: 'Mine'}, 'clubs')).rejects.toThrow(/permission_denied/i)
  await expect(priya.Database.setAllDefaultPortals(['clubs'])).rejects.toThrow(/permission_denied/i)
})

test('a privilege that one admin revokes stays revoked, whatever others change', async () => {
  const [marisol, theo] = [await clientAs('creator@example.org'), await clientAs('admin@example.org')]
  const lucia = await clientAs('lucia@example.org')
  const uid = lucia.auth.currentUser?.uid ?? ''
  const toParents = {accountTypes: {parent: true, student: false}}
  const alsoToStudents = () => ({accountTypes: {parent: true, student: true}})
  await marisol.Database.setUserPrivileges({Publish: true, PushNotifications: toParents}, uid)

  await theo.Database.setUserPrivilege('PushNotifications', true, uid)
  expect(await lucia.Database.fetchUserPrivileges(false)).toEqual({Publish: true, PushNotifications: toParents})
  jest.spyOn(console, 'warn').mockImplementation()
  await expect(lucia.Database.limitUserNotifications(alsoToStudents, uid)).rejects.toThrow(/permission_denied/i)
  await expect(lucia.Database.setUserPrivilege('ManageUsers', true, uid)).rejects.toThrow(/permission_denied/i)

  await marisol.Database.setUserPrivilege('PushNotifications', false, uid)
  await theo.Database.limitUserNotifications(alsoToStudents, uid)
  await theo.Database.setUserPrivilege('HomeScreenBanner', true, uid)
  expect(await lucia.Database.fetchUserPrivileges()).toEqual(['HomeScreenBanner', 'Publish'])

  const revocation = marisol.Database.setUserPrivileges(null, uid)
  // The admin opens another app before the change is stored.
  marisol.setDatabaseAppID('RiverbendRowing')
  await revocation
  expect(await lucia.Database.fetchUserPrivileges()).toEqual([])
})

test('members can read each other’s current name and account type, and nothing else', async () => {
  const [dan, nora] = [
    await clientAs('dan@example.org', 'RiverbendRowing'),
    await clientAs('member@example.org', 'RiverbendRowing'),
  ]
  const uid = dan.auth.currentUser?.uid ?? ''
  const danAsSeenByNora = async () => (await nora.Database.fetchAllUsers())?.find(member => member.uid === uid)
  await dan.Database.setUserName('Daniel', 'Ferry', uid)
  await dan.Database.setUserSavedFormAnswers('health', {allergies: 'nuts'})
  const visibleRecord = await danAsSeenByNora()
  expect(visibleRecord).toMatchObject({firstName: 'Daniel', lastName: 'Ferry', type: 'coach'})
  for (const secret of ['email', 'savedFormAnswers', 'notifications']) expect(visibleRecord).not.toHaveProperty(secret)
  const isMemberValues: boolean[] = []
  nora.Database.subscribeToIsMember(uid, isMember => isMemberValues.push(isMember))

  await dan.Database.deleteUser(uid)
  expect(await danAsSeenByNora()).toBeUndefined()
  expect(isMemberValues).toEqual([true, false])
})

test('a member is in exactly the groups that were chosen last', async () => {
  const {Database} = await clientAs('member@example.org')
  await Database.setUserGroups(['routeTwo', 'snowDays'])
  expect(await Database.getActiveUserGroups()).toEqual(['routeTwo', 'snowDays'])
  await Database.setUserGroups([])
  expect(await Database.getActiveUserGroups()).toEqual([])
})

test('a changed e-mail address is updated in all apps of the user, but not where the user was removed', async () => {
  const {Database, records, auth} = await clientAs('member@example.org')
  const uid = auth.currentUser?.uid
  const emailIn = (appID: string) => records.read(`/apps/${appID}/users/${uid}/email`)
  // An admin of Old Mill Players has removed Nora, but her own record still lists the app.
  await records.merge(`/users/${uid}/appsJoined`, {OldMillPlayers: true})

  expect(await Database.writeUserData({email: 'nora@example.org'})).toEqual({success: true})
  expect(await Promise.all(['MapleHollowSchool', 'RiverbendRowing', 'OldMillPlayers'].map(emailIn))).toEqual([
    'nora@example.org',
    'nora@example.org',
    null,
  ])
  // A home screen that was loaded before the change still passes the old e-mail.
  await Database.safelySetGlobalUser({email: 'member@example.org'})
  expect(await Database.fetchGlobalUser()).toMatchObject({email: 'nora@example.org'})
})
