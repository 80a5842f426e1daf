import {getCOVID19ApprovedIDsEncrypted} from '#/data/campus'
import {loadList} from './loadList'

jest.mock('#/data/backend', () => ({}))

// `getCOVID19ApprovedIDsEncrypted` reads a Google Sheet with the digest of one id per row, below a heading.
test.each<[string, object, string[] | null]>([
  ['a list with two entries', {values: [['ID'], ['one'], ['two']]}, ['one', 'two']],
  ['a list with only a heading is empty', {values: [['ID']]}, []],
  ['a list that can’t be read is rejected', {error: {code: 403}}, null],
])('%s', async (_, reply, expected) => {
  jest.spyOn(console, 'warn').mockReturnValue()
  jest.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(JSON.stringify(reply)))
  expect(await loadList(getCOVID19ApprovedIDsEncrypted).catch(() => null)).toEqual(expected)
})
