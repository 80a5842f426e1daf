import {shortAge} from './childAge'

test.each([
  ['2020-05-10', '2025-05-09', '4yr 11mo'],
  ['2020-05-10', '2025-05-10', '5yr'],
  ['2023-12-02', '2025-01-06', '1yr 1mo'],
  ['2024-06-08', '2025-06-07', '11mo'],
  ['2025-06-01', '2025-06-07', '0mo'],
  ['2025-07-01', '2025-06-07', 'N/A'],
  ['soon', '2025-06-07', 'N/A'],
  [undefined, '2025-06-07', 'N/A'],
])('born %s, a child is %3$s on %s', (born, today, age) => {
  expect(shortAge(born, new Date(`${today}T00:10`))).toBe(age)
})
