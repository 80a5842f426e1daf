import {canSave, contentToStore, type Draft, titled} from './draft'

type Fields = Pick<Draft, 'navName' | 'content'> & {type: string}

const draftOf = ({type, ...draft}: Fields): Draft => ({...draft, metadata: {txtName: 'Trips', portalType: type}})

it.each<[string, Fields, boolean, boolean?]>([
  ['a new page has all it needs', {type: 'webNav', content: {url: 'https://example.org'}}, true],
  ['a new custom screen waits for its blocks', {type: 'dynamic', content: {content: []}}, false],
  ['and is ready once they were open', {type: 'dynamic', content: {content: []}}, true, true],
  ['a new calendar waits for a source', {type: 'events', content: {googleCalendarIDs: []}}, false],
  ['of which a list is one', {type: 'events', content: {googleCalendarIDs: ['team@example.org']}}, true],
  ['no document, nothing to save', {type: 'pdfDocument', content: {}}, false],
  ['not even with another title', {navName: 'trips', type: 'pdfDocument', content: {title: 'Maps'}}, false],
  ['nothing has changed', {navName: 'trips', type: 'events', content: {title: 'Trips'}}, false],
  ['the topic has', {navName: 'trips', type: 'activityFeed', content: {title: 'Trips', feedTopic: 'Tents'}}, true],
  [
    'rights have',
    {navName: 'trips', type: 'activityFeed', content: {title: 'Trips', accountTypesAllowedToPost: {Coach: true}}},
    true,
  ],
])('%s', (_, fields, expected, editedBlocks = false) => {
  const stored = draftOf({navName: 'trips', type: fields.type, content: {title: 'Trips'}})
  expect(canSave(draftOf(fields), stored, editedBlocks)).toBe(expected)
})

it('stores a single calendar of a list by itself, and a longer list beside the old one', () => {
  expect(contentToStore({googleCalendarID: 'old', googleCalendarIDs: ['new']})).toEqual({googleCalendarID: 'new'})
  const several = {googleCalendarID: 'old', googleCalendarIDs: ['a', 'b']}
  expect(contentToStore(several)).toEqual(several)
})

it('keeps the title of a screen that was emptied', () => {
  const stored = draftOf({type: 'events', content: {title: 'Trips'}})
  expect(titled({metadata: {txtName: ' ', portalType: 'events'}, content: {title: ' '}}, stored)).toEqual(stored)
})
