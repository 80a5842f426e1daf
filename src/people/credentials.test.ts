import {isComplete, validatePassword, validateYear} from './credentials'

const credentials = ['jo@example.org', 'secret'] as const
const thisYear = new Date().getFullYear()

const answers = {
  name: 'Jo',
  year: '',
  customFieldsArray: [{key: 'year'}, {key: 'phoneNumber'}, {key: 'street', required: true}],
  customInputFieldsValues: {street: 'Elm'},
}
const withPhone = (phoneNumber: string) => ({customInputFieldsValues: {street: 'Elm', phoneNumber}})

test.each([
  [{}, true],
  [{name: ''}, false],
  [{customInputFieldsValues: {street: null}}, false],
  [{classYearRequired: true}, false],
  [{classYearRequired: true, year: 'Staff'}, true],
  [{year: String(thisYear - 90)}, true],
  [{year: String(thisYear - 91)}, false],
  [{year: String(thisYear + 20)}, true],
  [{year: String(thisYear + 21)}, false],
  [withPhone('555 123 4567'), true],
  [withPhone('555 123'), false],
  [{customFieldsArray: [{key: 'phoneNumber', required: true}]}, false],
  // Without a question for the year, users couldn't correct it, so it isn't checked.
  [{customFieldsArray: [], year: '1066'}, true],
])('the sign-up form with %j can be submitted: %p', (changes, canSubmit) => {
  expect(isComplete(...credentials, {...answers, ...changes})).toBe(canSubmit)
})

test('without questions, only e-mail address and password are checked', () => {
  expect(isComplete(...credentials)).toBe(true)
  expect(isComplete('jo@example', 'secret')).toBe(false)
  expect(isComplete('jo@example.org', 'short')).toBe(false)
})

test('fields are marked as valid, weak or invalid', () => {
  const marks = ['', '12345', '123456', '123456789', '1234567890'].map(validatePassword)
  expect(marks).toEqual([{}, {error: 'At least 6 characters'}, {isWarning: true}, {isWarning: true}, {isValid: true}])
  expect(validateYear('20xx')).toEqual({error: 'Year is invalid'})
})
