import {blockListReducer, type EditedList, emptyList, isUnsaved, type ListAction} from './blockListReducer'

const text = (words: string) => ({type: 'text', text: words})
const after = (list: EditedList, ...actions: ListAction[]) => actions.reduce(blockListReducer, list)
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
    'a late change to a replaced block is ignored',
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
    'a new line doesn’t open',
    [{do: 'insert', at: 9, blocks: [{type: 'horizontal_line'}]}],
    ['a', 'hologram', 'c', 'horizontal_line'],
    null,
  ],
  [
    'an outdated order keeps blocks that were added since',
    [
      {do: 'insert', at: 1, blocks: [text('b')]},
      {do: 'close', key: 'id-3'},
      {do: 'arrange', keys: ['id-2', 'id-1', 'id-0']},
    ],
    ['c', 'b', 'hologram', 'a'],
    null,
  ],
  [
    'discarding restores the stored list',
    [rename('id-0'), {do: 'remove', key: 'id-1'}, {do: 'discard'}],
    ['a', 'hologram', 'c'],
    null,
  ],
])('%s', (_, actions, expected, open) => {
  const list = after(loaded, ...actions)
  expect([shown(list), list.open]).toEqual([expected, open])
})

const arrive: ListAction = {do: 'changeAll', to: blocks => blocks.map(block => ({...block, uploaded: true}))}

test('a finished upload isn’t an unsaved change', () => {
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
  ['blocks that others have stored are loaded', [load('b')], ['b'], ['b'], false],
  ['loading keeps unsaved changes', [write('mine'), load('b')], ['mine'], ['a'], true],
  [
    'loading keeps a pending save, which is no unsaved change',
    [write('mine'), send, load('b')],
    ['mine'],
    ['a'],
    false,
  ],
  ['a save succeeds', [write('mine'), send, stored], ['mine'], ['mine'], false],
  ['the merged result is loaded after a save', [write('mine'), send, stored, load('b')], ['b'], ['b'], false],
  [
    'an upload that finishes during a save is no unsaved change',
    [write('mine'), send, arrive, stored],
    ['mine'],
    ['mine'],
    false,
  ],
  ['a refused save is an unsaved change again', [write('mine'), send, refused, load('b')], ['mine'], ['a'], true],
  ['changes made during a save are kept', [write('one'), send, write('two'), stored], ['two'], ['one'], true],
  [
    'discarding changes made during a save restores the saved list',
    [write('one'), send, write('two'), {do: 'discard'}],
    ['one'],
    ['a'],
    false,
  ],
  [
    'the first of two saves succeeds, and the second is refused',
    [write('one'), send, write('two'), send, stored, refused],
    ['two'],
    ['one'],
    true,
  ],
  [
    'edits that were refused after the screen was closed are merged into the stored blocks',
    [{do: 'load', blocks: [text('b')], refused: {kept: [], blocks: [{...text('mine'), key: 'id-7'}]}}],
    ['b', 'mine'],
    ['b'],
    true,
  ],
])('%s', (_, actions, expected, known, isEdited) => {
  const list = after(emptyList, load('a'), ...actions)
  expect([shown(list), shown({...list, blocks: list.kept}), isUnsaved(list)]).toEqual([expected, known, isEdited])
})
