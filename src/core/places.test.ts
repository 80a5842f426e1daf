import {takersIn, withoutPlace, withPlace} from './places'

// Form options with a limited number of places store the ids of the users who have taken one, as JSON text.

test.each([
  [null, '["nora"]'],
  ['', '["nora"]'],
  ['[]', '["nora"]'],
  ['["dan"]', '["dan","nora"]'],
  ['["dan", "eve"]', '["dan", "eve","nora"]'],
  ['["nora","dan"]', '["nora","dan","nora"]'],
])('taking a place in %j gives %s, and giving it back restores the list', (users, taken) => {
  expect(withPlace(users, 'nora')).toBe(taken)
  expect(takersIn(withoutPlace(taken, 'nora'))).toEqual(takersIn(users))
})

test('giving back a place keeps the order of the others', () => {
  expect(withoutPlace('["dan","nora","eve"]', 'nora')).toBe('["dan","eve"]')
  expect(withoutPlace('["nora","eve"]', 'nora')).toBe('["eve"]')
})
