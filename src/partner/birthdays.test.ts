import {birthdaysByMonth} from './birthdays'

test.each([
  ['2027-06-10T23:50', '2020-06-03', 'June', 'turned 7 on Thursday, Jun 3.'],
  ['2027-06-10T00:10', '2020-06-09', 'June', 'turned 7 yesterday.'],
  ['2027-06-10T23:50', '2020-06-10', 'June', 'turns 7 today! 🎉'],
  ['2027-06-10T23:50', '2020-06-11', 'June', 'turns 7 tomorrow. 🎈'],
  ['2027-06-10T12:00', '2020-03-04', 'March (Next Year)', 'turns 8 on Saturday, Mar 4.'],
  ['2027-06-01T12:00', '2021-05-31', 'May (Next Year)', 'turns 7 on Wednesday, May 31.'],
  ['2027-12-31T12:00', '2021-01-01', 'January (Next Year)', 'turns 7 tomorrow. 🎈'],
  ['2027-02-10T12:00', '2020-02-29', 'February', 'turns 7 on Sunday, Feb 28.'],
])('on %s, a child born on %s is listed under “%s” with “%s”', (now, birth_date, title, text) => {
  const [month, ...others] = birthdaysByMonth([{id: 1, birth_date}, {id: 2}], new Date(now))
  expect(others).toEqual([])
  expect(month).toMatchObject({title, birthdays: [{text}]})
})

test('months start with the current one, and birthdays are sorted by day', () => {
  const born = ['2020-03-20', '2021-12-01', '2019-03-04', '2022-06-30']
  const months = birthdaysByMonth(
    born.map((birth_date, id) => ({id, birth_date})),
    new Date('2027-06-10T12:00'),
  )
  expect(months.map(({birthdays}) => birthdays.map(({day}) => day))).toEqual([[30], [1], [4, 20]])
})
