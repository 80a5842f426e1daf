import {changesBetween, threeWayMergeLists} from './threeWayMerge'

test('only changed values are written, each to its own path', () => {
  const base = {name: 'Choir', rights: {invite: true, bill: true}, groups: ['a', 'b'], note: 'old', same: {x: 1}}
  const mine = {name: 'Choir', rights: {invite: true, post: true}, groups: ['a'], color: {text: '#fff'}, same: {x: 1}}
  expect(changesBetween('/club', base, mine)).toEqual({
    values: {'/club/rights/bill': null, '/club/rights/post': true, '/club/note': null, '/club/color/text': '#fff'},
    lists: [{path: '/club/groups', base: ['a', 'b'], mine: ['a']}],
  })
  expect(changesBetween('/club', 'Choir', {full: 'Choir'}).values).toEqual({'/club': {full: 'Choir'}})
})

test.each([
  ['two users added an item each', 'abc', 'abcd', 'abxc', 'abxcd'],
  ['an item that the user removed stays removed', 'abc', 'ac', 'abcx', 'acx'],
  ['an item that others removed stays removed', 'abc', 'abcd', 'ac', 'acd'],
  ["the user's new order wins, and others' new item still follows its predecessor", 'abc', 'cab', 'abxc', 'cabx'],
  ['an item that others added at the start stays first', 'abc', 'cba', 'xabc', 'xcba'],
  ["others' order wins if the user only added an item", 'abc', 'abcd', 'cba', 'cdba'],
  ['there was no list before', '', 'ab', '', 'ab'],
  ['two users added the same item', 'a', 'ab', 'ab', 'ab'],
])('%s', (_, base, mine, stored, expected) => {
  expect(threeWayMergeLists([...base], [...mine], [...stored]).join('')).toBe(expected)
})
