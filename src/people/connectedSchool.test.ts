import {Database} from '#/services/Database'
import {schoolChildren, schoolChildrenBySession} from './connectedSchool'

jest.mock('#/data/backend', () => ({}))

const childrenNow = [{id: 7, first_name: 'Ada', grade: '2'}]
const childrenEver = [
  {id: 7, first_name: 'Ada', grade: '1'},
  {id: 3, first_name: 'Ben'},
]

test('children of all sessions come with what the current session says of them', async () => {
  jest
    .spyOn(Database, 'wfFetchChildren')
    .mockImplementation(async ({sessionID} = {}) => ({data: sessionID === 'all' ? childrenEver : childrenNow}))
  expect(await schoolChildrenBySession()).toEqual([
    {id: 3, first_name: 'Ben', isCurrentSession: false},
    {id: 7, first_name: 'Ada', grade: '2', isCurrentSession: true},
  ])
})

test('a refusal is no school without children', async () => {
  jest.spyOn(Database, 'wfFetchChildren').mockResolvedValue({success: false, message: 'Not connected.'})
  await expect(schoolChildren()).rejects.toThrow('Not connected.')
})
