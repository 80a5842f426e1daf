/*
 * Presses rendered buttons and checks what reaches the navigation or the alert. The services are
 * replaced by spies that know one screen, “lunch”, and one app, “club”, so any other target counts
 * as deleted or unknown. Since targets are looked up asynchronously, the tests wait for a visible
 * effect before they check that nothing was opened.
 */
import {NavigationContext} from '@react-navigation/native'
import {fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import type {ContextType} from 'react'
import type {ButtonBlock} from '#/core/blocks'
import {showAlert} from '#/device/alert'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {BlockContext, type BlockContextValue} from '../blockContext'
import {ButtonView} from './ButtonView'

jest.mock('#/data/backend', () => ({}))
// Replaced so that the messages can be checked without showing a dialog.
jest.mock('#/device/alert', () => ({showAlert: jest.fn()}))

const push = jest.fn()
const isFocused = jest.fn(() => true)
/**
 * By default, the only open route is a displayed screen, with no editor below it.
 */
const getState = jest.fn(() => ({routes: [{name: 'dynamic'}]}))
const user = {uid: 'u1', firstName: 'Ada', lastName: 'Reed'}
/**
 * The item is spread after the default title and the context after the default user, so a test can
 * override both.
 */
const renderButton = (item: ButtonBlock, context?: Partial<BlockContextValue>) =>
  render(
    <NavigationContext value={{push, isFocused, getState} as unknown as ContextType<typeof NavigationContext>}>
      <BlockContext value={{user, ...context}}>
        <ButtonView item={{title: 'Press', ...item}} />
      </BlockContext>
    </NavigationContext>,
  )

beforeEach(() => {
  // Clears the recorded calls but keeps the implementations, so `isFocused` still returns true.
  // Values queued with `mockReturnValueOnce` aren't cleared either: one that a test doesn't use up
  // would reach the next test.
  jest.clearAllMocks()
  jest.spyOn(Firebase, 'getUserID').mockReturnValue('u1')
  jest
    .spyOn(Database, 'getPortalMetadata')
    .mockImplementation(async navName => (navName === 'lunch' ? {txtName: 'Lunch', portalType: 'dynamic'} : null))
  jest.spyOn(Database, 'vantiloFetchAllAppsMetadata').mockResolvedValue({club: {name: 'Club'}})
})

test.each<[ButtonBlock, string, object]>([
  [
    {type: 'button_web', url: ' example.org/{{member.uid}} '},
    'webNav',
    {title: 'Press', url: 'https://example.org/u1'},
  ],
  [{type: 'button_pdf', url: 'http://x.org/a.pdf'}, 'webNav', {title: 'Press', url: 'http://x.org/a.pdf'}],
  [{type: 'button_nav', portal: 'lunch'}, 'dynamic', {navName: 'lunch', txtName: 'Lunch'}],
  [
    {type: 'button_chat', recipient: 'u2'},
    'notificationDetails',
    {chatRecipient: {firstName: 'Press', lastName: '', uid: 'u2'}},
  ],
  [
    {type: 'button_app_switcher', appID: 'club'},
    'vantiloJoin',
    {navigateToApp: {name: 'Club', key: 'club'}, fullName: 'Ada Reed'},
  ],
])('%j opens %s', async (item, route, params) => {
  await renderButton(item)
  await fireEvent.press(screen.getByText('Press'))
  // Parameters beyond the listed ones are allowed, but nested objects such as `chatRecipient` must
  // match completely.
  await waitFor(() => expect(push).toHaveBeenCalledWith(route, expect.objectContaining(params)))
})

test('a screen that has loaded after the user left doesn’t open', async () => {
  isFocused.mockReturnValueOnce(false)
  await renderButton({type: 'button_nav', portal: 'lunch'})
  await fireEvent.press(screen.getByText('Press'))
  // The focus is checked only after the screen has loaded. Without this wait, the next expectation
  // would pass before anything could have been opened.
  await waitFor(() => expect(isFocused).toHaveBeenCalled())
  expect(push).not.toHaveBeenCalled()
})

test('another app doesn’t open from the preview of an unsaved screen, which would be saved there', async () => {
  // Puts an editor below the displayed screen. With the default state, the same button opens
  // “vantiloJoin”, as tested above.
  getState.mockReturnValueOnce({routes: [{name: 'editPortal'}, {name: 'dynamic'}]})
  await renderButton({type: 'button_app_switcher', appID: 'club'})
  await fireEvent.press(screen.getByText('Press'))
  await waitFor(() => expect(showAlert).toHaveBeenCalled())
  expect(push).not.toHaveBeenCalled()
})

// “gone” and “none” aren't empty, so they fail only when they are looked up. The call and email
// buttons are handled by the shared `Button`, which gets its message as a prop, yet their messages
// must arrive in the same alert.
test.each<[ButtonBlock, string]>([
  [{type: 'button_web'}, "This button isn't linked to a website."],
  [{type: 'button_pdf', url: ''}, "This button isn't linked to a PDF document."],
  [{type: 'button_nav'}, "This button isn't linked to anything."],
  [
    {type: 'button_nav', portal: 'gone'},
    "This button isn't linked to anything. The screen it used to be linked to might have been deleted.",
  ],
  [{type: 'button_chat'}, "This chat button isn't linked to anyone."],
  [{type: 'button_app_switcher', appID: 'none'}, "This button isn't linked to another app."],
  [{type: 'button_call'}, "This button isn't connected to a phone number."],
  [{type: 'button_email'}, "This button isn't connected to an email address."],
])('%j explains that it has no target', async (item, message) => {
  await renderButton(item)
  await fireEvent.press(screen.getByText('Press'))
  await waitFor(() => expect(showAlert).toHaveBeenCalledWith('Oops! 😕', message))
  expect(push).not.toHaveBeenCalled()
})

test.each<[ButtonBlock, boolean]>([
  [{type: 'button_call', number: '{{Phone}}'}, false],
  [{type: 'button_call', number: '{{Office}}'}, true],
  // Text messages can do without a recipient.
  [{type: 'button_sms', recipient: '{{Phone}}'}, true],
  [{type: 'button_share_app'}, true],
])('in a data feed whose row has no "Phone", %j is visible: %s', async (item, isVisible) => {
  // “{{Phone}}” becomes empty with this row, while “{{Office}}” becomes “555 0100”. Sharing the
  // app has no target field that could be empty.
  await renderButton(item, {dataSourceRow: {Office: '555 0100'}})
  expect(screen.queryByText('Press') !== null).toBe(isVisible)
})
