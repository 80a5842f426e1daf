import {mergedChanges} from '#/core/threeWayMerge'
import {Database} from '#/services/Database'
import type {Draft} from './draft'
import {storeDraft} from './storeDraft'

jest.mock('#/data/backend', () => ({}))

const text = (words: string) => ({type: 'text', text: words})
const metadata = {txtName: 'Outing', portalType: 'dynamic'}
const stored: Draft = {navName: 'trip', metadata, content: {title: 'Outing', url: 'old', content: [text('Hello')]}}

test('merges changes to single account types and calendars', () => {
  const all = {parent: true, faculty: true, student: false}
  const shown = {accountTypesAllowedToPost: all, googleCalendarIDs: ['choir', 'sports']}
  const mine = {accountTypesAllowedToPost: {...all, student: true}, googleCalendarIDs: ['choir', 'sports', 'trips']}
  const theirs = {accountTypesAllowedToPost: {...all, parent: false}, googleCalendarIDs: ['sports']}
  expect(mergedChanges(shown, mine, theirs)).toEqual({
    accountTypesAllowedToPost: {parent: false, faculty: true, student: true},
    googleCalendarIDs: ['sports', 'trips'],
  })
})

test('saving stores only this user’s changes and keeps those that others have made since the editor opened', async () => {
  jest.spyOn(Database, 'addTask').mockResolvedValue()
  const listing = {...metadata, icon: 'bus'}
  const theirs = {title: 'Outing', url: 'old', backgroundColor: 'red', content: [text('Hello'), text('Theirs')]}
  const written: object[] = []
  jest.spyOn(Database, 'updatePortal').mockImplementation(async (toListing, toContent) => {
    if (typeof toListing !== 'function' || typeof toContent !== 'function') throw new Error('All was written.')
    written.push(toListing(listing), toContent(theirs))
    return listing
  })

  const content = {title: 'Trip', content: [text('Mine')]}
  await storeDraft({draft: {...stored, metadata: {...metadata, txtName: 'Trip'}, content}, stored, onStored: () => {}})
  expect(written).toEqual([
    {txtName: 'Trip', portalType: 'dynamic', icon: 'bus', allowedAccountTypes: null, restrictedToFeedSubscribers: null},
    {title: 'Trip', backgroundColor: 'red', content: [text('Mine'), text('Theirs')]},
  ])
})
