import {Database} from '#/services/Database'
import {schoolChildrenBySession} from './connectedSchool'

jest.mock('#/data/backend', () => ({}))

test('a child of this and of other sessions is listed once, as of this one', async () => {
  const ever = [{id: 3}, {id: 7, grade: '1'}]
  jest
    .spyOn(Database, 'wfFetchChildren')
    .mockImplementation(async ({sessionID} = {}) => ({data: sessionID === 'all' ? ever : [{id: 7, grade: '2'}]}))
  expect(await schoolChildrenBySession()).toEqual([
    {id: 7, grade: '2', isCurrentSession: true},
    {id: 3, isCurrentSession: false},
  ])
})
