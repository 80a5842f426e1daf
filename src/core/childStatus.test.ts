import {childStatus} from './childStatus'

const now = Date.parse('2026-05-10T12:00Z')

test.each([
  ['left', {last_day: '2026-05-10', first_day: '2026-09-01', isCurrentSession: true}],
  ['incoming', {first_day: '2026-05-11'}],
  ['current', {first_day: '2026-05-10', last_day: '2026-05-11', isCurrentSession: true}],
  // The status is unknown. Only the filter for all children shows this child.
  ['all', {first_day: '2020-09-01'}],
])('the status is "%s" for a child with %j', (status, times) => {
  expect(childStatus(times, now)).toBe(status)
})
