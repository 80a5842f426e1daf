import {childStatus} from './childStatus'

test.each([
  ['left', {last_day: '2026-05-10', first_day: '2026-09-01', isCurrentSession: true}],
  ['incoming', {first_day: '2026-05-11'}],
  ['current', {first_day: '2026-05-10', last_day: '2026-05-11', isCurrentSession: true}],
  ['all', {first_day: '2020-09-01'}],
])('%s: %j', (status, times) => {
  expect(childStatus(times, Date.UTC(2026, 4, 10, 12))).toBe(status)
})
