import {mergeBlocks} from './mergeBlocks'

const blocks = (words: string) => words.split('').map(text => ({type: 'text', text}))

test.each<[string, mine: string, theirs: string, merged: string]>([
  ['who changed nothing takes nothing back', 'abcd', 'aBcde', 'aBcde'],
  ['who is alone stores what was written', 'Acd', 'abcd', 'Acd'],
  ['two write in different places', 'Abcd', 'abcD', 'AbcD'],
  ['two write in neighbouring blocks', 'Abcd', 'aBcd', 'ABcd'],
  ['two write in the same block, and the last one stays', 'aXcd', 'aYcd', 'aXcd'],
  ['two add at the end', 'abcdx', 'abcdy', 'abcdyx'],
  ['one removes what the other one left as it was', 'ad', 'abcdy', 'ady'],
  ['one removes a block and the other one changes it', 'acd', 'aBcd', 'aBcd'],
  ['one moves a block', 'bcda', 'abcdy', 'bcdya'],
  ['both did the same', 'abXcd', 'abXcd', 'abXcd'],
  ['the other one emptied the screen', 'abcdx', '', 'x'],
])('%s', (_, mine, theirs, merged) => {
  expect(mergeBlocks(blocks('abcd'), blocks(mine), blocks(theirs))).toEqual(blocks(merged))
})

test('what the database leaves out or orders anew is no change', () => {
  const local = {key: 'id-1', type: 'button_web', title: 'Go', style: {}, url: undefined, color: null}
  const stored = {title: 'Go', type: 'button_web'}
  const written = {type: 'text', text: 'Mine'}
  expect(mergeBlocks([local], [written], [stored])).toEqual([written])
})
