import {isComplete, markPassword, markYear} from './credentials'

const right = ['jo@example.org', 'secret'] as const
const thisYear = new Date().getFullYear()

const filled = {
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
  // What no field shows can't be mended either.
  [{customFieldsArray: [], year: '1066'}, true],
])('signing up with %j may go on: %p', (answers, mayGoOn) => {
  expect(isComplete(...right, {...filled, ...answers})).toBe(mayGoOn)
})

test('without questions the e-mail address and the password decide', () => {
  expect(isComplete(...right)).toBe(true)
  expect(isComplete('jo@example', 'secret')).toBe(false)
  expect(isComplete('jo@example.org', 'short')).toBe(false)
})

test('a field is marked by what stands in it', () => {
  const marks = ['', '12345', '123456', '123456789', '1234567890'].map(markPassword)
  expect(marks).toEqual([{}, {mistake: 'At least 6 characters'}, {isWarning: true}, {isWarning: true}, {isValid: true}])
  expect(markYear('20xx')).toEqual({mistake: 'Year is invalid'})
})
