import {act, fireEvent, render, screen, within} from '@testing-library/react-native'
import type {ComponentProps} from 'react'
import type {AccountType, Member, Privileges} from '#/core/records'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {UserEditor} from './UserEditor'

jest.mock('#/data/backend', () => ({getAuth: () => ({currentUser: {uid: 'marisol'}})}))
jest.mock('#/ui/useAskBeforeLeaving', () => ({useAskBeforeLeaving: jest.fn()}))

afterEach(() => jest.restoreAllMocks())

const everyType: Record<string, AccountType> = {parent: {title: 'Parent'}, student: {title: 'Student'}}

async function open(
  user: Member,
  more: Partial<ComponentProps<typeof UserEditor>> = {},
  types: typeof everyType | null = everyType,
  now: Member | null = user,
) {
  Rex.setConfig({granularSecurityEnabled: true})
  Rex.setSessionMemory('adminPrivileges', ['ManageUsers'])
  jest.spyOn(Database, 'userIsSuperAdmin').mockReturnValue(false)
  jest.spyOn(Database, 'fetchUserByID').mockResolvedValue(now && {...now, uid: user.uid ?? ''})
  jest.spyOn(Database, 'fetchAllAccountTypeDetails').mockResolvedValue(types)
  jest.spyOn(Database, 'getAllDefaultPortals').mockResolvedValue(null)
  jest.spyOn(Database, 'getAllUserGroups').mockResolvedValue(null)
  jest.spyOn(Database, 'getAllUserGroupsDisplayOrder').mockResolvedValue([])
  jest.spyOn(Database, 'fetchUserAccountFields').mockResolvedValue({fields: {}, fieldsArray: []})
  jest.spyOn(Database, 'subscribeToUserGroups').mockReturnValue(() => {})
  const following = jest.spyOn(Database, 'subscribeToUserPrivileges').mockReturnValue(() => {})
  const stored = jest.spyOn(Database, 'setUserPrivilege').mockResolvedValue()
  const limited = jest.spyOn(Database, 'limitUserNotifications').mockResolvedValue()
  const storedAll = jest.spyOn(Database, 'setUserPrivileges').mockResolvedValue()
  const told = jest.fn<void, [Member]>()
  await render(<UserEditor user={user} onUserUpdated={told} {...more} />)
  /** What a colleague makes of the member's rights meanwhile. */
  const changeElsewhere = (privileges: Privileges) => act(async () => Object(following.mock.lastCall)[2](privileges))
  return {stored, limited, storedAll, told, changeElsewhere}
}

const press = (name: string) => fireEvent.press(screen.getByText(name))

test('a limit begins with everybody, keeps who is left out, and ends with all superpowers', async () => {
  const {limited, storedAll} = await open({uid: 'priya', privileges: {PushNotifications: true, TextAndCall: true}})
  await press('Limit Notification Permissions')
  await press('Student')
  const limit = limited.mock.calls.reduce<Parameters<(typeof limited.mock.calls)[0][0]>[0]>(
    (held, [next]) => next(held),
    true,
  )
  expect(limit).toEqual({accountTypes: {parent: true, student: false}, groups: {}})

  await press('All superpowers')
  const [held] = storedAll.mock.lastCall ?? []
  expect(held).toMatchObject({PushNotifications: true, ManageUsers: true})
  expect(held).not.toHaveProperty('TextAndCall')
})

test('where nobody can be named, the right to notify everybody can’t turn into an empty limit', async () => {
  const {limited} = await open({uid: 'priya', privileges: {PushNotifications: true}}, {}, null)
  await press('Limit Notification Permissions')
  expect(limited).not.toHaveBeenCalled()
})

test('refused changes are taken back, here and in the list that the member came from', async () => {
  const alert = jest.spyOn(Util, 'alert').mockImplementation()
  const {stored, told} = await open({uid: 'theo', privileges: {Publish: true}})
  const refusals: (() => void)[] = []
  stored.mockImplementation(() => new Promise((_, refuse) => refusals.push(() => refuse(new Error('refused')))))
  await press('All members')
  await press('All screens')
  const both = {privileges: {Publish: true, ManageUsers: true, EditAllPortals: true}}
  expect(told.mock.lastCall).toEqual([{uid: 'theo', ...both}])

  await act(async () => refusals[0]?.())
  expect(told.mock.lastCall).toEqual([{uid: 'theo', ...both}])
  await act(async () => refusals[1]?.())
  expect(told.mock.lastCall).toEqual([{uid: 'theo', privileges: {Publish: true}}])
  expect(alert).toHaveBeenCalledTimes(2)
})

test('what another admin changes before and meanwhile is shown, and stays', async () => {
  const {stored, changeElsewhere} = await open({uid: 'theo', privileges: {Publish: true}}, {}, everyType, {
    privileges: {GlobalConfig: true},
  })
  const held = () => {
    const ticked = screen.getAllByRole('checkbox', {checked: true})
    return ticked.map(box => within(box).getAllByText(/\w/).at(-1)?.props.children)
  }
  expect(held()).toEqual(['App settings & design'])
  await changeElsewhere({HomeScreenBanner: true})
  expect(held()).toEqual(['Banner message'])
  await press('All members')
  expect(stored.mock.calls).toEqual([['ManageUsers', true, 'theo', false]])
})

test('who was removed meanwhile leaves the list too', async () => {
  const gone = jest.fn()
  await open({uid: 'theo'}, {onUserDeleted: gone}, everyType, null)
  expect(gone).toHaveBeenCalledWith('theo')
})

test('who is removed while their page stands open leaves the list at the next change, and the admin reads why', async () => {
  const alert = jest.spyOn(Util, 'alert').mockImplementation()
  const gone = jest.fn()
  const {stored} = await open({uid: 'theo'}, {onUserDeleted: gone})
  jest.spyOn(Database, 'fetchUserByID').mockResolvedValue(null)
  stored.mockRejectedValue(new Error('PERMISSION_DENIED'))
  await press('All members')
  expect(await screen.findByText('This member was removed from the app in the meantime.')).toBeTruthy()
  expect(gone).toHaveBeenCalledWith('theo')
  expect(alert).not.toHaveBeenCalled()
})

test('what new invitations begin with is told at every letter, and stored nowhere', async () => {
  const storeNote = jest.spyOn(Database, 'setUserInternalAdminNote')
  const {stored, told} = await open({type: 'ANY_ACCOUNT_TYPE'}, {isInvitation: true, isNewInvitation: true})
  await fireEvent.changeText(screen.getByLabelText('Internal Notes (optional)'), 'N')
  await press('All members')
  expect(told.mock.calls).toMatchObject([
    [{internalAdminNote: 'N'}],
    [{internalAdminNote: 'N', privileges: {ManageUsers: true}}],
  ])
  expect(storeNote).not.toHaveBeenCalled()
  expect(stored).not.toHaveBeenCalled()
})
