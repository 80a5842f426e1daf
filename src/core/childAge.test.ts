import {longAge, shortAge} from './childAge'

test.each([
  ['2020-05-10', '2025-05-09', '4yr 11mo', '4 years 11 months'],
  ['2020-05-10', '2025-05-10', '5yr', '5 years'],
  ['2023-12-02', '2025-01-06', '1yr 1mo', '1 year 1 month'],
  ['2024-06-08', '2025-06-07', '11mo', '11 months'],
  ['2025-06-01', '2025-06-07', '0mo', '0 months'],
  ['2025-07-01', '2025-06-07', 'N/A', 'N/A'],
  ['soon', '2025-06-07', 'N/A', 'N/A'],
  [undefined, '2025-06-07', 'N/A', 'N/A'],
])('the age of a child born on %s, on %s: %s', (birthDate, day, short, long) => {
  const today = new Date(`${day}T00:10`)
  expect([shortAge(birthDate, today), longAge(birthDate, today)]).toEqual([short, long])
})
