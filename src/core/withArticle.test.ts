import {withArticle, withThe} from './withArticle'

test.each([
  ['user', 'a user', 'the user'],
  ['hour', 'an hour', 'the hour'],
  ['The Elms', 'The Elms', 'The Elms'],
  ['Theatre', 'a Theatre', 'the Theatre'],
])('with an article, "%s" becomes "%s" or "%s"', (noun, withA, withTheArticle) => {
  expect([withArticle(noun), withThe(noun)]).toEqual([withA, withTheArticle])
})
