import {listApps, toolsForAppCount} from './joinedApps'

const directory = {
  a: {name: 'Zoo'},
  b: {name: 'apple farm'},
  c: {name: 'Bakery'},
  d: {name: 'The Farm'},
  e: {name: 'Farmers'},
}

test.each([
  ['apps with unread messages first, then by name, ignoring case', 'abcde', '', ['d', 'b', 'c', 'e', 'a']],
  ['the same order in search results', 'abcde', 'farm', ['d', 'b', 'e']],
  ['nothing found', 'abcde', 'x', []],
  ['only apps in the directory', 'a?c', '', ['c', 'a']],
])('the list of joined apps: %s', (_, appIDs, search, expected) => {
  expect(listApps([...appIDs], directory, new Set(['d', 'z']), search).map(({key}) => key)).toEqual(expected)
})

test('the more apps a member has joined, the more tools the list has', () => {
  const counts = [1, 2, 8, 9, 10, 11]
  const tools = counts.map(count =>
    Object.entries(toolsForAppCount(count)).flatMap(([tool, isShown]) => (isShown ? tool : [])),
  )
  expect(tools).toEqual([
    [],
    ['removal'],
    ['removal'],
    ['search', 'removal'],
    ['search', 'removal'],
    ['search', 'removal', 'removeAll'],
  ])
})
