import {filterChildren} from './filterChildren'

const children = [
  {id: 1, first_name: 'Ivy', last_name: 'Whitfield', isCurrentSession: true, classroom_ids: [11]},
  {id: 2, first_name: 'Jonah', last_name: 'Whitfield', isCurrentSession: true, classroom_ids: [12]},
  {id: 3, first_name: 'Pia', isCurrentSession: false, first_day: '2027-09-01'},
  {id: 4, first_name: 'Rosa', isCurrentSession: true, last_day: '2027-01-31', classroom_ids: [11]},
  {id: 5, first_name: 'Jasper', isCurrentSession: false},
]

test.each([
  ['the current status', {}, [1, 2]],
  ['classroom', {classroom: '11'}, [1]],
  ['parts of both names', {query: 'y whit'}, [1]],
  ['the incoming status', {status: 'incoming'}, [3]],
  ['the status of having left during the session', {status: 'left'}, [4]],
] as const)('filters children by %s', (_, filters, ids) => {
  const matches = filterChildren(
    children,
    {classroom: 'all', status: 'current', query: '', ...filters},
    Date.parse('2027-02-15'),
  )
  expect(matches.map(({id}) => id)).toEqual(ids)
})
