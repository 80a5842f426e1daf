import {mergedChanges} from '#/core/threeWayMerge'
import {Database} from '#/services/Database'
import type {Draft} from './draft'
import {storeDraft} from './storeDraft'

jest.mock('#/data/backend', () => ({}))

const textBlock = (text: string) => ({type: 'text', text})
const metadata = {txtName: 'Outing', portalType: 'dynamic'}
const stored: Draft = {navName: 'trip', metadata, content: {title: 'Outing', url: 'old', content: [textBlock('Hello')]}}

test('changes of two admins to the account types and calendars of a screen are merged', () => {
  const all = {parent: true, faculty: true, student: false}
  const shown = {accountTypesAllowedToPost: all, googleCalendarIDs: ['choir', 'sports']}
  const mine = {accountTypesAllowedToPost: {...all, student: true}, googleCalendarIDs: ['choir', 'sports', 'trips']}
  const theirs = {accountTypesAllowedToPost: {...all, parent: false}, googleCalendarIDs: ['sports']}
  expect(mergedChanges(shown, mine, theirs)).toEqual({
    accountTypesAllowedToPost: {parent: false, faculty: true, student: true},
    googleCalendarIDs: ['sports', 'trips'],
  })
})

test('saving stores only this user’s changes and keeps those that others have made meanwhile', async () => {
  jest.spyOn(Database, 'addTask').mockResolvedValue()
  const storedMetadata = {...metadata, icon: 'bus'}
  const theirs = {
    title: 'Outing',
    url: 'old',
    backgroundColor: 'red',
    content: [textBlock('Hello'), textBlock('Theirs')],
  }
  const updates: object[] = []
  jest.spyOn(Database, 'updatePortal').mockImplementation(async (toMetadata, toContent) => {
    if (typeof toMetadata !== 'function' || typeof toContent !== 'function') {
      throw new Error('This would overwrite the changes of others.')
    }
    updates.push(toMetadata(storedMetadata), toContent(theirs))
    return storedMetadata
  })

  const content = {title: 'Trip', content: [textBlock('Mine')]}
  await storeDraft({draft: {...stored, metadata: {...metadata, txtName: 'Trip'}, content}, stored, onStored: () => {}})
  expect(updates).toEqual([
    {txtName: 'Trip', portalType: 'dynamic', icon: 'bus', allowedAccountTypes: null, restrictedToFeedSubscribers: null},
    {title: 'Trip', backgroundColor: 'red', content: [textBlock('Mine'), textBlock('Theirs')]},
  ])
})
