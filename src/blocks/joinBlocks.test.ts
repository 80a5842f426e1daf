import {joinBlocks} from './joinBlocks'

const blocks = (words: string) => words.split('').map(text => ({type: 'text', text}))

test.each<[string, mine: string, theirs: string, merged: string]>([
  ['who changed nothing takes nothing back', 'abcd', 'aBcde', 'aBcde'],
  ['who is alone stores what was written', 'Acd', 'abcd', 'Acd'],
  ['two write in different places', 'Abcd', 'abcD', 'AbcD'],
  ['two write in neighbouring blocks', 'Abcd', 'aBcd', 'ABcd'],
  ['two write in the same block, and the words of both stay', 'aXcd', 'aYcd', 'aYXcd'],
  ['two add at the end', 'abcdx', 'abcdy', 'abcdyx'],
  ['one removes what the other one left as it was', 'ad', 'abcdy', 'ady'],
  ['one removes a block and the other one changes it', 'acd', 'aBcd', 'aBcd'],
  ['one moves a block', 'bcda', 'abcdy', 'bcdya'],
  ['both did the same', 'abXcd', 'abXcd', 'abXcd'],
  ['it is stored again because the answer was lost', 'aXcdx', 'aYXcdyx', 'aYXcdyx'],
  ['the other one emptied the screen', 'abcdx', '', 'x'],
])('%s', (_, mine, theirs, merged) => {
  expect(joinBlocks(blocks('abcd'), blocks(mine), blocks(theirs)).blocks).toEqual(blocks(merged))
})

test('who stores last knows which blocks are there twice now', () => {
  const [mine, theirs] = [blocks('aXcD'), blocks('aYCd')]
  expect(joinBlocks(blocks('abcd'), mine, theirs).disputes).toEqual([
    {mine: mine[1], theirs: theirs[1], block: mine[1]},
  ])
})

test.each([
  ['the same row', 'aXc', 'aYc', 1],
  ['other rows', 'Xbc', 'aYc', 0],
  ['rows that were added', 'abcX', 'abcY', 0],
  ['one row, and the other one took it out', 'aXc', 'ac', 0],
])('two change %s of a list', (_, mine, theirs, count) => {
  const list = (rows: string) => [{type: 'link_list', rows: rows.split('').map(title => ({title}))}]
  const joined = joinBlocks(list('abc'), list(mine), list(theirs))
  expect(joined.disputes.map(({block}) => block)).toEqual(joined.blocks.slice(0, count))
})

test('what the database leaves out or orders anew is no change', () => {
  const local = {key: 'id-1', type: 'button_web', title: 'Go', style: {}, url: undefined, color: null}
  const stored = {title: 'Go', type: 'button_web'}
  const written = {type: 'text', text: 'Mine'}
  expect(joinBlocks([local], [written], [stored]).blocks).toEqual([written])
})

test('two change different things of one block, or its size', () => {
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
  expect(joinBlocks(before, mine, theirs).blocks).toEqual([
    {type: 'text', text: 'Harvest Fair', style: {color: 'red', fontWeight: 'bold'}},
    {type: 'link_list', rows: [row, own, other]},
    {type: 'link_list', rows: [own, other]},
    {type: 'image', image: 'fair.png', width: 0.5},
  ])
})
