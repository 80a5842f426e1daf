import {Database} from '#/services/Database'
import {schoolChildren} from './connectedSchool'

jest.mock('#/data/backend', () => ({}))

test('a refusal is no school without children', async () => {
  const answer = jest.spyOn(Database, 'wfFetchChildren').mockResolvedValue({data: [{id: 7, first_name: 'Ada'}]})
  expect(await schoolChildren()).toEqual({7: {id: 7, first_name: 'Ada'}})
  answer.mockResolvedValue({success: false, message: 'Not connected.'})
  await expect(schoolChildren()).rejects.toThrow('Not connected.')
})
