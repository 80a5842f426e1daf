import {Database} from '#/services/Database'
import type {Draft} from './draft'
import {storeDraft} from './storeDraft'

jest.mock('#/data/backend', () => ({}))

const text = (words: string) => ({type: 'text', text: words})
const metadata = {txtName: 'Outing', portalType: 'dynamic'}
const stored: Draft = {navName: 'trip', metadata, content: {title: 'Outing', url: 'old', content: [text('Hello')]}}

test('an editor that stayed open stores what was changed there, and leaves what others did meanwhile', async () => {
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
