import {passwordError} from './passwordError'

test.each([
  ['', '', '', 'Please enter your current password.'],
  ['old', '', 'secret', 'Please enter a new password.'],
  ['old', '12345', '', 'Please enter a password that is at least 6 characters long.'],
  ['old', '123456', '', 'Please confirm your new password.'],
  ['old', '123456', '123457', 'Passwords do not match.'],
  ['old', '123456', '123456', undefined],
])('changing the password "%s" to "%s", confirmed as "%s": %s', (current, next, again, error) => {
  expect(passwordError({currentPassword: current, newPassword: next, confirmation: again})).toBe(error)
})
