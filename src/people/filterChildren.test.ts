import {filterChildren} from './filterChildren'

const children = [
  {id: 1, first_name: 'Ivy', last_name: 'Whitfield', isCurrentSession: true, classroom_ids: [11]},
  {id: 2, first_name: 'Jonah', last_name: 'Whitfield', isCurrentSession: true, classroom_ids: [12]},
  {id: 3, first_name: 'Pia', isCurrentSession: false, first_day: '2027-09-01'},
  {id: 4, first_name: 'Rosa', isCurrentSession: true, last_day: '2027-01-31', classroom_ids: [11]},
  {id: 5, first_name: 'Jasper', isCurrentSession: false},
]

test.each([
  ['current children', {}, [1, 2]],
  ['the current children of a classroom', {classroom: '11'}, [1]],
  ['children by parts of both names', {query: 'y whit'}, [1]],
  ['incoming children', {status: 'incoming'}, [3]],
  ['children who left during the school year', {status: 'left'}, [4]],
] as const)('finds %s', (_, filters, ids) => {
  const matches = filterChildren(
    children,
    {classroom: 'all', status: 'current', query: '', ...filters},
    Date.parse('2027-02-15'),
  )
  expect(matches.map(({id}) => id)).toEqual(ids)
})
