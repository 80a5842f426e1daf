import {childrenOfAllSessions, childStatus} from './childStatus'

const now = Date.UTC(2026, 4, 10, 12)

test.each([
  ['left', {last_day: '2026-05-10', first_day: '2026-09-01', isCurrentSession: true}],
  ['incoming', {first_day: '2026-05-11'}],
  ['current', {first_day: '2026-05-10', last_day: '2026-05-11', isCurrentSession: true}],
  ['all', {first_day: '2020-09-01'}],
])('%s: %j', (status, fields) => {
  expect(childStatus({id: 1, ...fields}, now)).toBe(status)
})

test('a child of this and of other sessions is listed once, as of this one', () => {
  const now = [{id: 2, grade: '2'}]
  expect(childrenOfAllSessions(now, [{id: 1}, {id: 2, grade: '1'}])).toEqual([
    {id: 2, grade: '2', isCurrentSession: true},
    {id: 1},
  ])
})
