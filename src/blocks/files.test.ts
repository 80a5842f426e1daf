import type {StoredBlock} from '#/core/blocks'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Util} from '#/services/Util'
import {upload} from '#/ui/uploads'
import {saveBlocksWithPendingUploads, withUploadedURLs} from './files'

jest.mock('#/data/backend', () => ({}))
jest.mock('expo-crypto', () => ({getRandomValues: jest.requireActual('node:crypto').randomFillSync}))

const pictureBlock = (file: string, more = {}) => ({type: 'image', image: file, mediaToUpload: file, ...more})
const flushPromises = () => new Promise(setImmediate)

test('stores a screen before its uploads finish, and adds their URLs later, even to moved blocks', async () => {
  const transfers: {succeed: (url: string) => void; fail: () => void}[] = []
  jest
    .spyOn(Firebase, 'uploadMedia')
    .mockImplementation(() => new Promise((succeed, fail) => void transfers.push({succeed, fail: () => fail(Error())})))
  let stored: StoredBlock[] = []
  jest.spyOn(Database, 'contentUpdater').mockReturnValue(async (_, update) => {
    stored = update({content: stored}).content as StoredBlock[]
    return {} as never
  })

  upload('file://one')
  upload('file://two', {title: 'AI: a dog'})
  upload('file://one')
  upload('file://menu')
  // The first file isn't uploaded twice.
  expect(transfers).toHaveLength(3)

  const menu = {type: 'button_pdf', url: 'https://files/old', title: 'Menu', mediaToUpload: 'file://menu'}
  const blocks = [
    pictureBlock('file://one', {small: true}),
    pictureBlock('file://two', {isAIGenerated: true, aiPrompt: 'a dog'}),
    menu,
  ]
  await saveBlocksWithPendingUploads(blocks, async blocks => {
    stored = structuredClone(blocks)
    return {navName: 'lunch'}
  })
  expect(JSON.stringify(stored)).not.toMatch(/file:|mediaToUpload|isAIGenerated/)

  // Another admin adds a text and reverses the order of the other blocks.
  stored = [{type: 'text'}, ...stored.toReversed()]
  transfers[0]?.succeed('https://files/1')
  transfers[2]?.succeed('https://files/3')
  const alert = jest.spyOn(Util, 'alert').mockReturnValue()
  transfers[1]?.fail()
  await flushPromises()
  alert.mock.lastCall?.[2]?.find(({text}) => text === 'Try Again')?.onPress?.()
  await flushPromises()
  transfers[3]?.succeed('https://files/2')
  await flushPromises()
  expect(stored).toEqual([
    {type: 'text'},
    {type: 'button_pdf', url: 'https://files/3', title: 'Menu'},
    {type: 'image', image: 'https://files/2', aiPrompt: 'a dog', uploaded: true},
    {type: 'image', image: 'https://files/1', small: true, uploaded: true},
  ])
  expect(withUploadedURLs(blocks)[0]).toEqual({type: 'image', image: 'https://files/1', small: true, uploaded: true})
  expect(Firebase.uploadMedia).toHaveBeenLastCalledWith('file://two', expect.objectContaining({title: 'AI: a dog'}))
})
