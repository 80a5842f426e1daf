import {listApps, listTools} from './joinedApps'

const directory = {
  a: {name: 'Zoo'},
  b: {name: 'apple farm'},
  c: {name: 'Bakery'},
  d: {name: 'The Farm'},
  e: {name: 'Farmers'},
}

test.each([
  ['unread apps first, then by name, ignoring case', 'abcde', '', ['d', 'b', 'c', 'e', 'a']],
  ['the same order in search results', 'abcde', 'farm', ['d', 'b', 'e']],
  ['nothing found', 'abcde', 'x', []],
  ['only apps in the directory', 'a?c', '', ['c', 'a']],
])('%s', (_, appIDs, search, expected) => {
  expect(listApps([...appIDs], directory, new Set(['d', 'z']), search).map(({key}) => key)).toEqual(expected)
})

test('longer lists have more tools', () => {
  const counts = [1, 2, 8, 9, 10, 11]
  const tools = counts.map(count =>
    Object.entries(listTools(count)).flatMap(([tool, isShown]) => (isShown ? tool : [])),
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
