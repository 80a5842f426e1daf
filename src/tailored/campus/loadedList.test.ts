import {getCOVID19ApprovedIDsEncrypted} from '#/data/campus'
import {loadedList} from './loadedList'

jest.mock('#/data/backend', () => ({}))

test.each<[string, object, string[] | null]>([
  ['a list of two', {values: [['ID'], ['one'], ['two']]}, ['one', 'two']],
  ['one that holds only its heading: nobody is on it yet', {values: [['ID']]}, []],
  ['one that nobody may read', {error: {code: 403}}, null],
])('%s', async (_, reply, expected) => {
  jest.spyOn(console, 'warn').mockReturnValue()
  jest.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(JSON.stringify(reply)))
  expect(await loadedList(getCOVID19ApprovedIDsEncrypted).catch(() => null)).toEqual(expected)
})
