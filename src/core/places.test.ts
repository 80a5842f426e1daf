import {takersIn, withoutPlace, withPlace} from './places'

test.each([
  [null, '["nora"]'],
  ['', '["nora"]'],
  ['[]', '["nora"]'],
  ['["dan"]', '["dan","nora"]'],
  ['["dan", "eve"]', '["dan", "eve","nora"]'],
  ['["nora","dan"]', '["nora","dan","nora"]'],
])('a place in %j makes %s, and the list is as before once it is given back', (users, taken) => {
  expect(withPlace(users, 'nora')).toBe(taken)
  expect(takersIn(withoutPlace(taken, 'nora'))).toEqual(takersIn(users))
})

test('who gives back a place leaves those who came later where they are', () => {
  expect(withoutPlace('["dan","nora","eve"]', 'nora')).toBe('["dan","eve"]')
  expect(withoutPlace('["nora","eve"]', 'nora')).toBe('["eve"]')
})
