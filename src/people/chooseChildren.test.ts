import {chooseChildren} from './chooseChildren'

const children = [
  {id: 1, first_name: 'Ivy', last_name: 'Whitfield', isCurrentSession: true, classroom_ids: [11]},
  {id: 2, first_name: 'Jonah', last_name: 'Whitfield', isCurrentSession: true, classroom_ids: [12]},
  {id: 3, first_name: 'Pia', isCurrentSession: false, first_day: '2027-09-01'},
  {id: 4, first_name: 'Rosa', isCurrentSession: true, last_day: '2027-01-31', classroom_ids: [11]},
  {id: 5, first_name: 'Jasper', isCurrentSession: false},
]

test.each([
  ['who is here', {}, [1, 2]],
  ['a classroom', {classroom: '11'}, [1]],
  ['both names at once', {query: 'y whit'}, [1]],
  ['who is to come', {status: 'incoming'}, [3]],
  ['who left during the session', {status: 'left'}, [4]],
] as const)('children are found by %s', (_, choice, ids) => {
  const found = chooseChildren(
    children,
    {classroom: 'all', status: 'current', query: '', ...choice},
    Date.parse('2027-02-15'),
  )
  expect(found.map(({id}) => id)).toEqual(ids)
})
