import {clientAs} from './testClients'

const details = {name: 'Chess Club', description: 'We play on Mondays.', communityType: 'clubTeam', color: '#123456'}
const userAccountTypes = [{key: 'member', title: 'Member', icon: 'person'}]

test('the creator owns an app until another admin removes them, even if somebody else joins first', async () => {
  const [theo, nora] = [await clientAs('admin@example.org'), await clientAs('member@example.org')]
  const {appID = ''} = await theo.Database.vantiloCreateNewApp({...details, userAccountTypes})
  const signUp = async ({Database, setDatabaseAppID}: typeof theo, email: string) => {
    setDatabaseAppID(appID)
    // Writing the e-mail address makes the user a member.
    await Database.setUserEmail(email)
    const isOwner = await Database.mayOwnApp()
    if (isOwner) await Database.setSelfAsAppCreator()
    await Database.writeUserData({email, type: 'member', privileges: isOwner ? {ManageUsers: true} : {}})
    return Database.fetchUserPrivileges()
  }
  expect(await signUp(nora, 'member@example.org')).toEqual([])
  expect(await signUp(theo, 'admin@example.org')).toEqual(['ManageUsers'])
  expect((await nora.Database.fetchAppMetadata())?.creator).toBe(theo.auth.currentUser?.uid)

  // The creator, who is the only admin, leaves and comes back.
  const [theosID, norasID] = [theo, nora].map(({auth}) => auth.currentUser?.uid)
  await theo.Database.deleteUser(theosID)
  expect(await signUp(theo, 'admin@example.org')).toEqual(['ManageUsers'])

  await theo.Database.setUserPrivilege('ManageUsers', true, norasID)
  await nora.Database.deleteUser(theosID)
  expect(await signUp(theo, 'admin@example.org')).toEqual([])
  expect((await theo.Database.fetchAppMetadata())?.creator).toBe(norasID)
})
