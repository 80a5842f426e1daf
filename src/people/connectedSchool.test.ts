import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {listSchoolChildren, shouldFetchChildren} from './connectedSchool'

jest.mock('#/data/backend', () => ({}))

test('a child with data of several school years ("sessions") is listed only once, as in the current year', async () => {
  const allChildren = [{id: 3}, {id: 7, grade: '1'}]
  jest
    .spyOn(Database, 'wfFetchChildren')
    .mockImplementation(async ({sessionID} = {}) => ({data: sessionID === 'all' ? allChildren : [{id: 7, grade: '2'}]}))
  expect(await listSchoolChildren()).toEqual([
    {id: 7, grade: '2', isCurrentSession: true},
    {id: 3, isCurrentSession: false},
  ])
})

test.each([
  ['a member whom the school knows', {type: 'faculty', wfIDs: {wfUserID: 81}}, false, true],
  ['a parent', {type: 'parent'}, true, true],
  ['a parent in an app without a school', {type: 'parent'}, false, false],
  ['a member whose account type means "parent" at the school', {type: 'families'}, true, true],
  ['a teacher', {type: 'faculty'}, true, false],
  ['a member without an account type', {}, true, false],
])('whether the school is asked for children: %s', async (_, member, wrenfieldIntegrationEnabled, expected) => {
  jest.spyOn(Rex, 'getConfig').mockReturnValue({wrenfieldIntegrationEnabled})
  jest
    .spyOn(Database, 'fetchAccountTypeDetails')
    .mockImplementation(async key => (key === 'families' ? {wfRole: 'parent'} : {title: key}))
  expect(await shouldFetchChildren(member)).toBe(expected)
})
