import {type EditedList, editList, emptyList, isUnsaved, type ListAction} from './editList'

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

const arrive: ListAction = {do: 'changeAll', to: blocks => blocks.map(block => ({...block, uploaded: true}))}

test('a picture that arrives by itself is nothing to save', () => {
  const [untouched, edited] = [after(loaded, arrive), after(loaded, rename('id-0'), arrive)]
  expect(untouched.blocks).toBe(untouched.kept)
  expect(edited.blocks).not.toBe(edited.kept)
})

const write = (words: string): ListAction => ({do: 'change', key: 'id-0', to: now => ({...now, text: words})})
const load = (...words: string[]): ListAction => ({do: 'load', blocks: words.map(text)})
const stored: ListAction = {do: 'settle', isStored: true}
const refused: ListAction = {do: 'settle', isStored: false}
const send: ListAction = {do: 'send'}

test.each<[string, ListAction[], shown: string[], known: string[], isUnsaved: boolean]>([
  ['what others stored is there when the editor opens', [load('b')], ['b'], ['b'], false],
  ['what is being written stays', [write('mine'), load('b')], ['mine'], ['a'], true],
  ['what is on its way stays, and is no edit', [write('mine'), send, load('b')], ['mine'], ['a'], false],
  ['it has arrived', [write('mine'), send, stored], ['mine'], ['mine'], false],
  ['and gives way to what came of it', [write('mine'), send, stored, load('b')], ['b'], ['b'], false],
  ['a file that arrives meanwhile is no edit', [write('mine'), send, arrive, stored], ['mine'], ['mine'], false],
  ['a refused edit is one again', [write('mine'), send, refused, load('b')], ['mine'], ['a'], true],
  ['who writes on meanwhile has both', [write('one'), send, write('two'), stored], ['two'], ['one'], true],
  ['or goes back to what was saved', [write('one'), send, write('two'), {do: 'discard'}], ['one'], ['a'], false],
  [
    'the first of two saves arrived, the second was refused',
    [write('one'), send, write('two'), send, stored, refused],
    ['two'],
    ['one'],
    true,
  ],
  [
    'edits that were refused after the screen was closed go into what is stored by now',
    [{do: 'load', blocks: [text('b')], refused: {kept: [], blocks: [{...text('mine'), key: 'id-7'}]}}],
    ['b', 'mine'],
    ['b'],
    true,
  ],
])('%s', (_, actions, expected, known, isEdited) => {
  const list = after(emptyList, load('a'), ...actions)
  expect([shown(list), shown({...list, blocks: list.kept}), isUnsaved(list)]).toEqual([expected, known, isEdited])
})
