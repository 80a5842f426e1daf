import {FirebaseError} from 'firebase/app'
import {setUserEmail, writeUserData} from './signInChanges'

let mockRefusal: Error | null
let mockWriteFails: boolean
const mockSaved = jest.fn()
const mockAlert = jest.fn()

jest.mock('firebase/auth', () => ({
  updateEmail: async () => {
    if (mockRefusal) throw mockRefusal
  },
}))
jest.mock('#/device/alert', () => ({showAlert: (_: string, message: string) => mockAlert(message)}))
jest.mock('./globalUser', () => ({safelySetGlobalUser: async () => {}, fetchGlobalUser: async () => null}))
jest.mock('./signIn', () => ({getUser: () => ({email: 'nora@example.org'}), getUserID: () => 'nora'}))
jest.mock('./backend', () => ({}))
jest.mock('./records', () => ({
  storeChanges: async (_: string, _shown: object, fields: object) => {
    if (mockWriteFails) throw new Error('refused')
    mockSaved(fields)
  },
}))

beforeEach(() => {
  mockRefusal = null
  mockWriteFails = false
  jest.clearAllMocks()
})

const names = {firstName: 'Nora', lastName: 'Whitfield'}
const profile = {...names, email: 'new@example.org'}

test('a profile is saved with its new e-mail', async () => {
  await expect(writeUserData(profile)).resolves.toEqual({success: true})
  expect(mockSaved.mock.calls).toEqual([[profile]])
  expect(mockAlert).not.toHaveBeenCalled()
})

test.each([
  ['auth/requires-recent-login', /everything except your email.*reauthenticate yourself first/],
  ['auth/email-already-in-use', /everything except your email.*registered an account with the email "new@example.org"/],
  ['auth/operation-not-allowed', /everything except your email.*log out and back in, and then try again\.$/],
])(
  'if %s keeps the e-mail from changing, the rest of a profile is saved, and an alert explains why',
  async (code, reason) => {
    mockRefusal = new FirebaseError(code, code)
    await writeUserData(profile)
    expect(mockSaved.mock.calls).toEqual([[names]])
    expect(mockAlert.mock.calls).toEqual([[expect.stringMatching(reason)]])
  },
)

test('if a profile can’t be saved, the result explains it', async () => {
  mockWriteFails = true
  await expect(writeUserData(names)).resolves.toEqual({success: false, message: expect.stringMatching(/^We couldn't/)})
})

test('if a new e-mail is refused, the member record stays unchanged', async () => {
  mockRefusal = new FirebaseError('auth/email-already-in-use', 'That address is taken.')
  await expect(setUserEmail('new@example.org')).rejects.toBe(mockRefusal)
  expect(mockAlert.mock.calls).toEqual([['That address is taken.']])
  expect(mockSaved).not.toHaveBeenCalled()
})

test('if an e-mail changes only in capital letters, the member record is updated, but not the account', async () => {
  mockRefusal = new FirebaseError('auth/operation-not-allowed', 'Addresses are changed by mail only.')
  await setUserEmail('Nora@Example.org')
  expect(mockSaved).toHaveBeenCalledWith({email: 'Nora@Example.org'})
})
