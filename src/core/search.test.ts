import {searchItems} from './search'

test.each([
  ['ann lee', ['Ann Leeds', 'Mary-Ann Lee', 'Lee, Ann']],
  ['LEEDS', ['Ann Leeds']],
  ['', ['Lee, Ann', 'Mary-Ann Lee', 'Ann Leeds']],
  ['bo', []],
])('searching for %j', (query, found) => {
  const people = [{name: 'Lee, Ann'}, {}, {name: 'Mary-Ann Lee'}, {name: ''}, {name: 'Ann Leeds'}]
  expect(searchItems(people, query, 'name').map(({name}) => name)).toEqual(found)
})
