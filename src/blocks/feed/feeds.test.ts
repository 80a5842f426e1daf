import type {StoredBlock} from '#/core/blocks'
import {type Choice, canBeFilter, type Feeds, markersIn, offeredChoices, repeatForRows} from './feeds'

const text = (words: string) => ({type: 'text', text: words})
const start = (tab?: string, more = {}) => ({
  type: 'data_source',
  isStart: true,
  googleSheetID: 'book',
  googleSheetName: tab,
  ...more,
})
const end = {type: 'data_source', isStart: false}
const rows: Feeds['rows'] = {
  'book-people': [{Name: 'Ada', Role: 'Cook'}, {Name: 'Bo', Role: 'cook and driver'}, {Name: 'Cy'}],
  'book-empty': [],
  'book-busy': null,
}

/** The rendered texts, each with the name in its row. */
const seen = (blocks: StoredBlock[], choices: Record<string, Choice> = {}) =>
  repeatForRows(blocks, {rows, choices: {'book-people': choices}}).map(({block, row}) =>
    [(block as {text?: string}).text ?? 'filters', row?.Name].filter(Boolean).join(' '),
  )

const people = [text('before'), start('people'), text('hello'), text('bye'), end, text('after')]
const hello = [start('people'), text('hello'), end]

test.each<[string, StoredBlock[], string[]]>([
  [
    'the blocks of a feed are repeated for each row',
    people,
    ['before', 'hello Ada', 'bye Ada', 'hello Bo', 'bye Bo', 'hello Cy', 'bye Cy', 'after'],
  ],
  ['a sheet without rows hides them', [start('empty'), text('hello'), end, text('after')], ['after']],
  [
    'a sheet that couldn’t be loaded shows an error',
    [start('busy'), text('hello'), end, text('after')],
    ['filters', 'after'],
  ],
  ['a sheet that was never loaded shows them once', [start('new'), text('hello'), end], ['hello']],
  ['a feed without an end hides them', [text('before'), start('people'), text('hello')], ['before']],
  [
    'a mark without a sheet name ends a feed',
    [...hello.slice(0, 2), start(''), text('x')],
    ['hello Ada', 'hello Bo', 'hello Cy', 'x'],
  ],
  ['an end without a start is ignored', [end, text('x')], ['x']],
  ['filters are shown at the start of their feed', [start('empty', {filters: {Role: true}}), end], ['filters']],
  ['without enabled filters, none are shown', [start('empty', {filters: {Role: false}}), end], []],
])('%s', (_, blocks, expected) => expect(seen(blocks)).toEqual(expected))

test.each<[Choice, string[]]>([
  [{type: 'search', value: 'COOK'}, ['hello Ada', 'hello Bo']],
  [{type: 'search', value: ''}, ['hello Ada', 'hello Bo']],
  [{type: 'exact', value: 'Cook'}, ['hello Ada']],
  [{type: 'exact', value: 'cook'}, []],
])('the filter %j for the role leaves %j', (choice, expected) => {
  expect(seen(hello, {Role: choice})).toEqual(expected)
})

test('a selected value is dropped when its filter is removed', () => {
  const chosen: Choice = {type: 'search', value: 'cook'}
  const marks = markersIn([
    start('people', {filters: {Role: true, Room: true}}),
    start('empty', {filters: {Name: true}}),
  ])
  const choices = {'book-people': {Role: chosen, Name: chosen, Room: chosen}, 'book-empty': {Name: chosen}}
  expect(offeredChoices(marks, {rows, choices})).toEqual({'book-people': {Role: chosen}, 'book-empty': {}})
})

test('only columns whose names are valid database keys can be filters', () => {
  const columns = ['Role', 'Größe (cm)', 'No.', '$', 'Room #', 'a/b', '[x]', '']
  expect(columns.filter(canBeFilter)).toEqual(['Role', 'Größe (cm)'])
})
