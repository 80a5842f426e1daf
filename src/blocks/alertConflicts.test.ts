/*
 * Checks which part of each version gets quoted, for nested rows and for plain texts.
 */
import {quotesOf} from './alertConflicts'

const textBlock = (text: string) => ({type: 'text', text})
/**
 * 71 characters, above the limit of 30 for shortening. For “soup” against “pie”, the search for a
 * space runs back from index 61, so the quotes start at “bowling”.
 */
const commonBeginning = 'Saturday from 10 to 2 on the front lawn: apple press, pumpkin bowling, '

test('the alert quotes a conflict in the rows of a list, too', () => {
  const list = (body: string) => ({
    type: 'expandable_list',
    content: [{header: [textBlock('Fee')], body: [textBlock(body)]}],
  })
  expect(quotesOf({theirs: list('Ten'), mine: list('Six')})).toEqual(['“Fee Ten”', '“Fee Six”'])
})

test.each([
  ['Soup at noon', 'Pie at one', ['“Soup at noon”', '“Pie at one”']],
  [`${commonBeginning}soup at noon`, `${commonBeginning}pie`, ['“…bowling, soup at noon”', '“…bowling, pie”']],
  [commonBeginning, `${commonBeginning}and soup`, ['“…pumpkin bowling,”', '“…pumpkin bowling, and soup”']],
])('the alert quotes a conflict between “%s” and “%s”', (theirs, mine, quotes) => {
  expect(quotesOf({theirs: textBlock(theirs), mine: textBlock(mine)})).toEqual(quotes)
})
