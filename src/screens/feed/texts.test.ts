import {countedComments, namesOf, shortList} from './texts'

const directory = {
  ann: {firstName: 'Ann', lastName: 'Lee'},
  ben: {firstName: 'Ben'},
  nameless: {email: 'x@example.org'},
  formerMember: {},
}

test.each([
  [['ann'], 'Ann Lee'],
  [['ann', 'ben'], 'Ann Lee and Ben'],
  [['ann', 'ben', 'formerMember'], 'Ann Lee and 2 others'],
  [['formerMember', 'nameless'], 'Anonymous and Anonymous'],
  [['ann', 'notLoadedYet'], 'Ann Lee'],
])('%j are listed as "%s"', (uids, expected) => {
  const {text, others} = shortList(namesOf(Object.fromEntries(uids.map(uid => [uid, true])), directory))
  expect(text + others).toBe(expected)
})

test('counts replies in a chat and comments elsewhere', () => {
  expect([0, 1, 2].map(count => countedComments(count))).toEqual(['0 comments', '1 comment', '2 comments'])
  expect([1, 2].map(count => countedComments(count, true))).toEqual(['1 reply', '2 replies'])
})
