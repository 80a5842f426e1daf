/*
 * Tests how data feeds are expanded into rendered blocks, how selected filters narrow them, and
 * which filters and columns are allowed. Small builders create the blocks, and one shared `rows`
 * table stands for the loaded sheets. `renderedTexts` flattens the result of `repeatForRows` into
 * strings such as 'hello Ada', so that a case can compare order, repetition and row in one list.
 */
import type {StoredBlock} from '#/core/blocks'
import {
  type ColumnFilter,
  canBeFilter,
  type DataFeeds,
  keepAvailableFilters,
  repeatForRows,
  startMarkersIn,
} from './dataFeeds'

const textBlock = (text: string) => ({type: 'text', text})
/**
 * The tab name decides the feed's key: 'people' gives 'book-people'. An empty or omitted name
 * gives no key, and the marker then only ends the feed before it.
 */
const start = (tab?: string, more = {}) => ({
  type: 'data_source',
  isStart: true,
  googleSheetID: 'book',
  googleSheetName: tab,
  ...more,
})
const end = {type: 'data_source', isStart: false}
/**
 * Covers the states of a sheet: with rows, empty, and failed (null). A tab that isn't listed, such
 * as 'new', counts as never loaded. Cy has no role on purpose, so that filters meet a missing
 * cell.
 */
const rows: DataFeeds['rows'] = {
  'book-people': [{Name: 'Ada', Role: 'Cook'}, {Name: 'Bo', Role: 'cook and driver'}, {Name: 'Cy'}],
  'book-empty': [],
  'book-busy': null,
}

/**
 * The texts of the rendered blocks, each with the name in its row. A start marker is listed as "filters or error",
 * since it renders these.
 */
const renderedTexts = (blocks: StoredBlock[], filters: Record<string, ColumnFilter> = {}) =>
  repeatForRows(blocks, {rows, selectedFilters: {'book-people': filters}}).map(({block, row}) =>
    [(block as {text?: string}).text ?? 'filters or error', row?.Name].filter(Boolean).join(' '),
  )

const people = [textBlock('before'), start('people'), textBlock('hello'), textBlock('bye'), end, textBlock('after')]
/**
 * The smallest complete feed. Its first two blocks alone make a feed without an end marker.
 */
const hello = [start('people'), textBlock('hello'), end]

// Each case has a name, the blocks and the expected texts. A text without a name after it was
// rendered outside a row, as with 'hello' for the sheet that was never loaded. In the case of the
// start marker without a sheet name, that marker writes out 'hello' for the three rows, and 'x'
// then follows once.
test.each<[string, StoredBlock[], string[]]>([
  [
    'the blocks of a feed are repeated for each row',
    people,
    ['before', 'hello Ada', 'bye Ada', 'hello Bo', 'bye Bo', 'hello Cy', 'bye Cy', 'after'],
  ],
  [
    'the blocks are hidden if the sheet has no rows',
    [start('empty'), textBlock('hello'), end, textBlock('after')],
    ['after'],
  ],
  [
    'an error is shown if the sheet couldn’t be loaded',
    [start('busy'), textBlock('hello'), end, textBlock('after')],
    ['filters or error', 'after'],
  ],
  ['the blocks are shown once if the sheet was never loaded', [start('new'), textBlock('hello'), end], ['hello']],
  [
    'the blocks are hidden if the feed has no end marker',
    [textBlock('before'), start('people'), textBlock('hello')],
    ['before'],
  ],
  [
    'a start marker without a sheet name ends the feed before it',
    [...hello.slice(0, 2), start(''), textBlock('x')],
    ['hello Ada', 'hello Bo', 'hello Cy', 'x'],
  ],
  ['an end marker without a start marker is ignored', [end, textBlock('x')], ['x']],
  [
    'filters are shown at the start of their feed',
    [start('empty', {filters: {Role: true}}), end],
    ['filters or error'],
  ],
  ['without enabled filters, none are shown', [start('empty', {filters: {Role: false}}), end], []],
])('%s', (_, blocks, expected) => expect(renderedTexts(blocks)).toEqual(expected))

// A search ignores case and finds parts of a cell, so 'COOK' matches both 'Cook' and 'cook and
// driver'. An empty search matches any text, but still leaves out Cy, who has no role. An exact
// filter compares the whole cell with its case, so 'cook' matches nobody.
test.each<[ColumnFilter, string[]]>([
  [{type: 'search', value: 'COOK'}, ['hello Ada', 'hello Bo']],
  [{type: 'search', value: ''}, ['hello Ada', 'hello Bo']],
  [{type: 'exact', value: 'Cook'}, ['hello Ada']],
  [{type: 'exact', value: 'cook'}, []],
])('the filter %j for the role leaves %j', (filter, expected) => {
  expect(renderedTexts(hello, {Role: filter})).toEqual(expected)
})

test('a selected filter is dropped if the feed no longer has it, or the sheet no longer has its column', () => {
  const filter: ColumnFilter = {type: 'search', value: 'cook'}
  // Each filter but one fails for a different reason: Room is enabled but isn't a column, Name is
  // a column of 'people' but isn't enabled there, and the empty sheet has no first row to take
  // columns from.
  const markers = startMarkersIn([
    start('people', {filters: {Role: true, Room: true}}),
    start('empty', {filters: {Name: true}}),
  ])
  const selectedFilters = {'book-people': {Role: filter, Name: filter, Room: filter}, 'book-empty': {Name: filter}}
  // A feed that loses all its filters keeps its key, with an empty object.
  expect(keepAvailableFilters(markers, {rows, selectedFilters})).toEqual({
    'book-people': {Role: filter},
    'book-empty': {},
  })
})

test('only columns whose names are valid database keys can be filters', () => {
  // Spaces, parentheses and letters such as 'ö' are allowed. Each of the other names contains a
  // forbidden character, except the last, which is empty.
  const columns = ['Role', 'Größe (cm)', 'No.', '$', 'Room #', 'a/b', '[x]', '']
  expect(columns.filter(canBeFilter)).toEqual(['Role', 'Größe (cm)'])
})
