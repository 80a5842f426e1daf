import {blockListReducer, type EditedList, emptyList, hasUnsavedChanges, type ListAction} from './blockListReducer'

const textBlock = (text: string) => ({type: 'text', text})
const applyActions = (list: EditedList, ...actions: ListAction[]) => actions.reduce(blockListReducer, list)
/** Contains a block of a type that this version doesn't know. */
const loadedList = applyActions(emptyList, {
  type: 'load',
  blocks: [textBlock('a'), {type: 'hologram', ...{depth: 3}}, textBlock('c')],
})
const textsOf = ({blocks}: EditedList) => blocks.map(block => ('text' in block ? block.text : block.type))
const edit = (key: string): ListAction => ({type: 'change', key, change: previous => ({...previous, text: 'late'})})

test.each<[string, ListAction[], unknown[], string | null]>([
  [
    'while a block is open, no other one opens',
    [
      {type: 'open', key: 'id-0'},
      {type: 'open', key: 'id-2'},
    ],
    ['a', 'hologram', 'c'],
    'id-0',
  ],
  [
    'closing a block that isn’t open has no effect',
    [
      {type: 'open', key: 'id-0'},
      {type: 'close', key: 'id-2'},
    ],
    ['a', 'hologram', 'c'],
    'id-0',
  ],
  [
    'a new list closes the open block',
    [
      {type: 'open', key: 'id-0'},
      {type: 'replace', blocks: [textBlock('x')]},
    ],
    ['x'],
    null,
  ],
  [
    'a late change to a replaced block is ignored',
    [{type: 'replace', blocks: [textBlock('x'), textBlock('y')]}, edit('id-0')],
    ['x', 'y'],
    null,
  ],
  [
    'a removed block closes',
    [
      {type: 'open', key: 'id-0'},
      {type: 'remove', key: 'id-0'},
    ],
    ['hologram', 'c'],
    null,
  ],
  ['an added block opens', [{type: 'insert', index: 1, blocks: [textBlock('b')]}], ['a', 'b', 'hologram', 'c'], 'id-3'],
  [
    'an added horizontal line doesn’t open',
    [{type: 'insert', index: 9, blocks: [{type: 'horizontal_line'}]}],
    ['a', 'hologram', 'c', 'horizontal_line'],
    null,
  ],
  [
    'blocks that were added during a drag keep their positions',
    [
      {type: 'insert', index: 1, blocks: [textBlock('b')]},
      {type: 'close', key: 'id-3'},
      {type: 'reorder', keys: ['id-2', 'id-1', 'id-0']},
    ],
    ['c', 'b', 'hologram', 'a'],
    null,
  ],
  [
    'discarding restores the stored list',
    [edit('id-0'), {type: 'remove', key: 'id-1'}, {type: 'discard'}],
    ['a', 'hologram', 'c'],
    null,
  ],
])('%s', (_, actions, expected, open) => {
  const list = applyActions(loadedList, ...actions)
  expect([textsOf(list), list.openKey]).toEqual([expected, open])
})

const finishUpload: ListAction = {
  type: 'changeAll',
  change: blocks => blocks.map(block => ({...block, uploaded: true})),
}

test('a finished upload isn’t an unsaved change', () => {
  const [untouched, edited] = [
    applyActions(loadedList, finishUpload),
    applyActions(loadedList, edit('id-0'), finishUpload),
  ]
  expect(untouched.blocks).toBe(untouched.stored)
  expect(edited.blocks).not.toBe(edited.stored)
})

const write = (text: string): ListAction => ({type: 'change', key: 'id-0', change: previous => ({...previous, text})})
const load = (...texts: string[]): ListAction => ({type: 'load', blocks: texts.map(textBlock)})
const stored: ListAction = {type: 'finishSave', isStored: true}
const refused: ListAction = {type: 'finishSave', isStored: false}
const send: ListAction = {type: 'startSave'}

test.each<[string, ListAction[], edited: string[], stored: string[], isUnsaved: boolean]>([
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
    [write('mine'), send, finishUpload, stored],
    ['mine'],
    ['mine'],
    false,
  ],
  ['a refused save is an unsaved change again', [write('mine'), send, refused, load('b')], ['mine'], ['a'], true],
  ['changes made during a save are kept', [write('one'), send, write('two'), stored], ['two'], ['one'], true],
  [
    'discarding changes made during a save restores the list that is being saved',
    [write('one'), send, write('two'), {type: 'discard'}],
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
    [{type: 'load', blocks: [textBlock('b')], refused: {stored: [], blocks: [{...textBlock('mine'), key: 'id-7'}]}}],
    ['b', 'mine'],
    ['b'],
    true,
  ],
])('%s', (_, actions, editedTexts, storedTexts, isUnsaved) => {
  const list = applyActions(emptyList, load('a'), ...actions)
  expect([textsOf(list), textsOf({...list, blocks: list.stored}), hasUnsavedChanges(list)]).toEqual([
    editedTexts,
    storedTexts,
    isUnsaved,
  ])
})
