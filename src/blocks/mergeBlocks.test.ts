import {mergeBlocks} from './mergeBlocks'

const blocks = (letters: string) => letters.split('').map(text => ({type: 'text', text}))

// Each letter is a block. Both users started with the blocks "abcd".
test.each<[string, mine: string, theirs: string, merged: string]>([
  ['saving without changes keeps the other user’s changes', 'abcd', 'aBcde', 'aBcde'],
  ['only one user made changes', 'Acd', 'abcd', 'Acd'],
  ['two users change different blocks', 'Abcd', 'abcD', 'AbcD'],
  ['two users change neighbouring blocks', 'Abcd', 'aBcd', 'ABcd'],
  ['two users change the same block, and both versions stay', 'aXcd', 'aYcd', 'aYXcd'],
  ['two users add a block at the end', 'abcdx', 'abcdy', 'abcdyx'],
  ['one user removes blocks that the other one hasn’t changed', 'ad', 'abcdy', 'ady'],
  ['one user removes a block that the other one changes', 'acd', 'aBcd', 'aBcd'],
  ['one user moves a block', 'bcda', 'abcdy', 'bcdya'],
  ['both users made the same change', 'abXcd', 'abXcd', 'abXcd'],
  ['a save is repeated because its response was lost', 'aXcdx', 'aYXcdyx', 'aYXcdyx'],
  ['the other user removed all blocks', 'abcdx', '', 'x'],
])('%s', (_, mine, theirs, merged) => {
  expect(mergeBlocks(blocks('abcd'), blocks(mine), blocks(theirs)).blocks).toEqual(blocks(merged))
})

test('reports the blocks of which both versions stay', () => {
  const [mine, theirs] = [blocks('aXcD'), blocks('aYCd')]
  expect(mergeBlocks(blocks('abcd'), mine, theirs).conflicts).toEqual([
    {mine: mine[1], theirs: theirs[1], block: mine[1]},
  ])
})

test.each([
  ['two users change the same row', 'aXc', 'aYc', 1],
  ['two users change different rows', 'Xbc', 'aYc', 0],
  ['two users add rows at the end', 'abcX', 'abcY', 0],
  ['one user changes a row that the other one removes', 'aXc', 'ac', 0],
])('counts the conflicts in a list: %s', (_, mine, theirs, conflictCount) => {
  const list = (rows: string) => [{type: 'link_list', rows: rows.split('').map(title => ({title}))}]
  const merged = mergeBlocks(list('abc'), list(mine), list(theirs))
  expect(merged.conflicts.map(({block}) => block)).toEqual(merged.blocks.slice(0, conflictCount))
})

test('fields that the database drops or reorders aren’t changes', () => {
  const local = {key: 'id-1', type: 'button_web', title: 'Go', style: {}, url: undefined, color: null}
  const stored = {title: 'Go', type: 'button_web'}
  const written = {type: 'text', text: 'Mine'}
  expect(mergeBlocks([local], [written], [stored]).blocks).toEqual([written])
})

test('merges changes to different fields of one block, and keeps the size that was saved last', () => {
  const [row, own, other] = [{title: 'Boats'}, {title: 'Oars'}, {title: 'Tides'}]
  const before = [
    {type: 'text', text: 'Fair', style: {color: 'red'}},
    {type: 'link_list', rows: [row]},
    {type: 'link_list', rows: []},
    {type: 'image', image: 'fair.png', width: 0.9},
  ]
  const mine = [
    {type: 'text', text: 'Fair', style: {color: 'red', fontWeight: 'bold'}},
    {type: 'link_list', rows: [row, own]},
    {type: 'link_list', rows: [own]},
    {type: 'image', image: 'fair.png', width: 0.5},
  ]
  const theirs = [
    {type: 'text', text: 'Harvest Fair', style: {color: 'red'}},
    {type: 'link_list', rows: [row, other]},
    {type: 'link_list', rows: [other]},
    {type: 'image', image: 'fair.png', width: 0.7},
  ]
  expect(mergeBlocks(before, mine, theirs).blocks).toEqual([
    {type: 'text', text: 'Harvest Fair', style: {color: 'red', fontWeight: 'bold'}},
    {type: 'link_list', rows: [row, own, other]},
    {type: 'link_list', rows: [own, other]},
    {type: 'image', image: 'fair.png', width: 0.5},
  ])
})
