import {canSave, contentToStore, type Draft, ensureTitle} from './draft'

type Fields = Pick<Draft, 'navName' | 'content'> & {type: string}

const draftOf = ({type, ...draft}: Fields): Draft => ({...draft, metadata: {txtName: 'Trips', portalType: type}})

it.each<[string, Fields, boolean, boolean?]>([
  ['a new web page can be saved', {type: 'webNav', content: {url: 'https://example.org'}}, true],
  [
    'a new custom screen can’t be saved before the block editor was opened',
    {type: 'dynamic', content: {content: []}},
    false,
  ],
  [
    'a new custom screen can be saved after the block editor was opened',
    {type: 'dynamic', content: {content: []}},
    true,
    true,
  ],
  ['a new calendar can’t be saved without a source', {type: 'events', content: {googleCalendarIDs: []}}, false],
  [
    'a new calendar can be saved with a list of sources',
    {type: 'events', content: {googleCalendarIDs: ['team@example.org']}},
    true,
  ],
  ['a new document screen can’t be saved without a document', {type: 'pdfDocument', content: {}}, false],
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

it('a list with one calendar is stored as `googleCalendarID`, and a longer list as it is', () => {
  expect(contentToStore({googleCalendarID: 'old', googleCalendarIDs: ['new']})).toEqual({googleCalendarID: 'new'})
  const several = {googleCalendarID: 'old', googleCalendarIDs: ['a', 'b']}
  expect(contentToStore(several)).toEqual(several)
})

it('an empty title is replaced by the stored one', () => {
  const stored = draftOf({type: 'events', content: {title: 'Trips'}})
  expect(ensureTitle({metadata: {txtName: ' ', portalType: 'events'}, content: {title: ' '}}, stored)).toEqual(stored)
})
