import {type EditedList, editList, emptyList, type ListAction} from './editList'

const text = (words: string) => ({type: 'text', text: words})
const after = (list: EditedList, ...actions: ListAction[]) => actions.reduce(editList, list)
const loaded = after(emptyList, {do: 'load', blocks: [text('a'), {type: 'hologram', ...{depth: 3}}, text('c')]})
const shown = ({blocks}: EditedList) => blocks.map(block => ('text' in block ? block.text : block.type))
const rename = (key: string): ListAction => ({do: 'change', key, to: now => ({...now, text: 'late'})})

test.each<[string, ListAction[], unknown[], string | null]>([
  [
    'one block is open at a time',
    [
      {do: 'open', key: 'id-0'},
      {do: 'open', key: 'id-2'},
    ],
    ['a', 'hologram', 'c'],
    'id-0',
  ],
  [
    'only the open block closes',
    [
      {do: 'open', key: 'id-0'},
      {do: 'close', key: 'id-2'},
    ],
    ['a', 'hologram', 'c'],
    'id-0',
  ],
  [
    'a new list closes the open block',
    [
      {do: 'open', key: 'id-0'},
      {do: 'replace', blocks: [text('x')]},
    ],
    ['x'],
    null,
  ],
  [
    'news for a replaced block is lost',
    [{do: 'replace', blocks: [text('x'), text('y')]}, rename('id-0')],
    ['x', 'y'],
    null,
  ],
  [
    'a removed block closes',
    [
      {do: 'open', key: 'id-0'},
      {do: 'remove', key: 'id-0'},
    ],
    ['hologram', 'c'],
    null,
  ],
  ['an added block opens', [{do: 'insert', at: 1, blocks: [text('b')]}], ['a', 'b', 'hologram', 'c'], 'id-3'],
  [
    'a line has nothing that could close again',
    [{do: 'insert', at: 9, blocks: [{type: 'horizontal_line'}]}],
    ['a', 'hologram', 'c', 'horizontal_line'],
    null,
  ],
  [
    'an order from before keeps later blocks',
    [
      {do: 'insert', at: 1, blocks: [text('b')]},
      {do: 'close', key: 'id-3'},
      {do: 'arrange', keys: ['id-2', 'id-1', 'id-0']},
    ],
    ['c', 'b', 'hologram', 'a'],
    null,
  ],
  [
    'discarding brings the kept list back',
    [rename('id-0'), {do: 'remove', key: 'id-1'}, {do: 'discard'}],
    ['a', 'hologram', 'c'],
    null,
  ],
])('%s', (_, actions, expected, open) => {
  const list = after(loaded, ...actions)
  expect([shown(list), list.open]).toEqual([expected, open])
})

test('a picture that arrives by itself is nothing to save', () => {
  const arrive: ListAction = {do: 'changeAll', to: blocks => blocks.map(block => ({...block, uploaded: true}))}
  const [untouched, edited] = [after(loaded, arrive), after(loaded, rename('id-0'), arrive)]
  expect(untouched.blocks).toBe(untouched.kept)
  expect(edited.blocks).not.toBe(edited.kept)
})
