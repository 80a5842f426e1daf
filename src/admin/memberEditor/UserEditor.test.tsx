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
  props: Partial<ComponentProps<typeof UserEditor>> = {},
  types: typeof everyType | null = everyType,
  storedUser: Member | null = user,
) {
  // With this setting, admins can limit whom another admin may notify.
  Rex.setConfig({granularSecurityEnabled: true})
  Rex.setSessionMemory('adminPrivileges', ['ManageUsers'])
  jest.spyOn(Database, 'userIsSuperAdmin').mockReturnValue(false)
  jest.spyOn(Database, 'fetchUserByID').mockResolvedValue(storedUser && {...storedUser, uid: user.uid ?? ''})
  jest.spyOn(Database, 'fetchAllAccountTypeDetails').mockResolvedValue(types)
  jest.spyOn(Database, 'getAllDefaultPortals').mockResolvedValue(null)
  jest.spyOn(Database, 'getAllUserGroups').mockResolvedValue(null)
  jest.spyOn(Database, 'getAllUserGroupsDisplayOrder').mockResolvedValue([])
  jest.spyOn(Database, 'fetchUserAccountFields').mockResolvedValue({fields: {}, fieldsArray: []})
  jest.spyOn(Database, 'subscribeToUserGroups').mockReturnValue(() => {})
  const subscribe = jest.spyOn(Database, 'subscribeToUserPrivileges').mockReturnValue(() => {})
  const setPrivilege = jest.spyOn(Database, 'setUserPrivilege').mockResolvedValue()
  const limitNotifications = jest.spyOn(Database, 'limitUserNotifications').mockResolvedValue()
  const setPrivileges = jest.spyOn(Database, 'setUserPrivileges').mockResolvedValue()
  const onUserUpdated = jest.fn<void, [Member]>()
  await render(<UserEditor user={user} onUserUpdated={onUserUpdated} {...props} />)
  /** Simulates another admin who changes the member's privileges. */
  const changeElsewhere = (privileges: Privileges) => act(async () => Object(subscribe.mock.lastCall)[2](privileges))
  return {setPrivilege, limitNotifications, setPrivileges, onUserUpdated, changeElsewhere}
}

const press = (name: string) => fireEvent.press(screen.getByText(name))

test('a new notification limit allows all but the unticked types, and "All superpowers" removes it', async () => {
  const {limitNotifications, setPrivileges} = await open({
    uid: 'priya',
    privileges: {PushNotifications: true, TextAndCall: true},
  })
  await press('Limit Notification Permissions')
  expect(screen.queryByText(/can.t send to anybody/)).toBeNull()
  await press('Student')
  // Each call has a function that changes the stored limit. At first, there is none: the privilege is `true`.
  const storedLimit = limitNotifications.mock.calls.reduce<NonNullable<Privileges['PushNotifications']>>(
    (stored, [update]) => update(stored),
    true,
  )
  expect(storedLimit).toEqual({accountTypes: {parent: true, student: false}, groups: {}})

  await press('All superpowers')
  const [newPrivileges] = setPrivileges.mock.lastCall ?? []
  expect(newPrivileges).toMatchObject({PushNotifications: true, ManageUsers: true})
  // The app's configuration enables neither texts nor calls.
  expect(newPrivileges).not.toHaveProperty('TextAndCall')
})

test('without account types and groups, the privilege to notify everybody can’t be limited', async () => {
  const {limitNotifications} = await open({uid: 'priya', privileges: {PushNotifications: true}}, {}, null)
  await press('Limit Notification Permissions')
  expect(limitNotifications).not.toHaveBeenCalled()
})

test('refused changes are rolled back, also in the member list', async () => {
  const alert = jest.spyOn(Util, 'alert').mockImplementation()
  const {setPrivilege, onUserUpdated} = await open({uid: 'theo', privileges: {Publish: true}})
  const refusals: (() => void)[] = []
  setPrivilege.mockImplementation(() => new Promise((_, refuse) => refusals.push(() => refuse(new Error('refused')))))
  await press('All members')
  await press('All screens')
  const both = {privileges: {Publish: true, ManageUsers: true, EditAllPortals: true}}
  expect(onUserUpdated.mock.lastCall).toEqual([{uid: 'theo', ...both}])

  await act(async () => refusals[0]?.())
  expect(onUserUpdated.mock.lastCall).toEqual([{uid: 'theo', ...both}])
  await act(async () => refusals[1]?.())
  expect(onUserUpdated.mock.lastCall).toEqual([{uid: 'theo', privileges: {Publish: true}}])
  expect(alert).toHaveBeenCalledTimes(2)
})

test('shows and keeps what other admins changed before and after the screen was opened', async () => {
  const {setPrivilege, changeElsewhere} = await open({uid: 'theo', privileges: {Publish: true}}, {}, everyType, {
    privileges: {GlobalConfig: true},
  })
  const tickedNames = () => {
    const ticked = screen.getAllByRole('checkbox', {checked: true})
    return ticked.map(box => within(box).getAllByText(/\w/).at(-1)?.props.children)
  }
  expect(tickedNames()).toEqual(['App settings & design'])
  await changeElsewhere({HomeScreenBanner: true})
  expect(tickedNames()).toEqual(['Banner message'])
  await press('All members')
  expect(setPrivilege.mock.calls).toEqual([['ManageUsers', true, 'theo', false]])
})

test('a member whom another admin has removed disappears from the list when their screen opens', async () => {
  const onUserDeleted = jest.fn()
  await open({uid: 'theo'}, {onUserDeleted}, everyType, null)
  expect(onUserDeleted).toHaveBeenCalledWith('theo')
})

test('if a member is removed while their screen is open, the next change says so and updates the list', async () => {
  const alert = jest.spyOn(Util, 'alert').mockImplementation()
  const onUserDeleted = jest.fn()
  const {setPrivilege} = await open({uid: 'theo'}, {onUserDeleted})
  jest.spyOn(Database, 'fetchUserByID').mockResolvedValue(null)
  setPrivilege.mockRejectedValue(new Error('PERMISSION_DENIED'))
  await press('All members')
  expect(await screen.findByText('This member was removed from the app in the meantime.')).toBeTruthy()
  expect(onUserDeleted).toHaveBeenCalledWith('theo')
  expect(alert).not.toHaveBeenCalled()
})

test('the invitation form gets the values for new invitations at every keystroke, and nothing is stored', async () => {
  const storeNote = jest.spyOn(Database, 'setUserInternalAdminNote')
  const {setPrivilege, onUserUpdated} = await open(
    {type: 'ANY_ACCOUNT_TYPE'},
    {isInvitation: true, isNewInvitation: true},
  )
  await fireEvent.changeText(screen.getByLabelText('Internal Notes (optional)'), 'N')
  await press('All members')
  expect(onUserUpdated.mock.calls).toMatchObject([
    [{internalAdminNote: 'N'}],
    [{internalAdminNote: 'N', privileges: {ManageUsers: true}}],
  ])
  expect(storeNote).not.toHaveBeenCalled()
  expect(setPrivilege).not.toHaveBeenCalled()
})
