import {canSave, contentToStore, type Draft, withTitle} from './draft'

type Fields = Pick<Draft, 'navName' | 'content'> & {type: string}

const draftOf = ({type, ...draft}: Fields): Draft => ({...draft, metadata: {txtName: 'Trips', portalType: type}})

it.each<[string, Fields, boolean, boolean?]>([
  ['a new web page is complete', {type: 'webNav', content: {url: 'https://example.org'}}, true],
  ['a new custom screen needs blocks', {type: 'dynamic', content: {content: []}}, false],
  [
    'a new custom screen can be saved once the block editor was opened',
    {type: 'dynamic', content: {content: []}},
    true,
    true,
  ],
  ['a new calendar needs a source', {type: 'events', content: {googleCalendarIDs: []}}, false],
  ['a list of calendars is a source', {type: 'events', content: {googleCalendarIDs: ['team@example.org']}}, true],
  ['a document screen needs a document', {type: 'pdfDocument', content: {}}, false],
  [
    'a document screen without a document can’t be saved, even if its title was changed',
    {navName: 'trips', type: 'pdfDocument', content: {title: 'Maps'}},
    false,
  ],
  ['an unchanged screen can’t be saved', {navName: 'trips', type: 'events', content: {title: 'Trips'}}, false],
  [
    'a changed topic can be saved',
    {navName: 'trips', type: 'activityFeed', content: {title: 'Trips', feedTopic: 'Tents'}},
    true,
  ],
  [
    'changed permissions can be saved',
    {navName: 'trips', type: 'activityFeed', content: {title: 'Trips', accountTypesAllowedToPost: {Coach: true}}},
    true,
  ],
])('%s', (_, fields, expected, hasOpenedBlockEditor = false) => {
  const stored = draftOf({navName: 'trips', type: fields.type, content: {title: 'Trips'}})
  expect(canSave(draftOf(fields), stored, hasOpenedBlockEditor)).toBe(expected)
})

it('stores a list with one calendar as a single calendar, and keeps a longer list', () => {
  expect(contentToStore({googleCalendarID: 'old', googleCalendarIDs: ['new']})).toEqual({googleCalendarID: 'new'})
  const several = {googleCalendarID: 'old', googleCalendarIDs: ['a', 'b']}
  expect(contentToStore(several)).toEqual(several)
})

it('keeps the old title if it was emptied', () => {
  const stored = draftOf({type: 'events', content: {title: 'Trips'}})
  expect(withTitle({metadata: {txtName: ' ', portalType: 'events'}, content: {title: ' '}}, stored)).toEqual(stored)
})
