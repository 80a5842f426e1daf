import {Database} from '#/services/Database'
import type {Content, Draft} from './draft'
import {storeDraft} from './storeDraft'

jest.mock('#/data/backend', () => ({}))

const text = (words: string) => ({type: 'text', text: words})

it.each<[string, Partial<Draft>, Content['content']]>([
  ['who renames a screen leaves what others wrote there meanwhile', {}, [text('Theirs')]],
  ['who wrote in it replaces that', {hasOwnBlocks: true}, [text('Mine')]],
])('%s', async (_, more, expected) => {
  jest.spyOn(Database, 'addTask').mockResolvedValue()
  jest.spyOn(Database, 'getPortalContentNew').mockResolvedValue({title: 'Trip', content: [text('Theirs')]})
  const update = jest.spyOn(Database, 'updatePortal').mockResolvedValue()
  const content = {title: 'Outing', content: [text('Mine')]}
  const draft = {navName: 'trip', metadata: {txtName: 'Outing', portalType: 'dynamic'}, content, ...more}
  await storeDraft({draft, onStored: () => {}})
  expect(update).toHaveBeenLastCalledWith(expect.anything(), {title: 'Outing', content: expected})
})
