import {changesBetween, joinLists} from './changes'

test('of a record only what was changed is written, each child by its own path', () => {
  const shown = {name: 'Choir', rights: {invite: true, bill: true}, groups: ['a', 'b'], note: 'old', same: {x: 1}}
  const made = {name: 'Choir', rights: {invite: true, post: true}, groups: ['a'], color: {text: '#fff'}, same: {x: 1}}
  expect(changesBetween('/club', shown, made)).toEqual({
    values: {'/club/rights/bill': null, '/club/rights/post': true, '/club/note': null, '/club/color/text': '#fff'},
    lists: [{path: '/club/groups', shown: ['a', 'b'], made: ['a']}],
  })
  expect(changesBetween('/club', 'Choir', {full: 'Choir'}).values).toEqual({'/club': {full: 'Choir'}})
})

test.each([
  ['an addition joins one that came meanwhile', 'abc', 'abcd', 'abxc', 'abxcd'],
  ['what somebody took out stays out', 'abc', 'ac', 'abcx', 'acx'],
  ['what others took out stays out', 'abc', 'abcd', 'ac', 'acd'],
  ['a new order holds, and what came meanwhile keeps what it follows', 'abc', 'cab', 'abxc', 'cabx'],
  ['what came first meanwhile stays first', 'abc', 'cba', 'xabc', 'xcba'],
  ["others' order holds where somebody only added", 'abc', 'abcd', 'cba', 'cdba'],
  ['the first list of all', '', 'ab', '', 'ab'],
  ['both added the same', 'a', 'ab', 'ab', 'ab'],
])('%s', (_, shown, made, stored, expected) => {
  expect(joinLists([...shown], [...made], [...stored]).join('')).toBe(expected)
})
