import {act, renderHook} from '@testing-library/react-native'
import type {ListedMember} from '#/core/records'
import {Database} from '#/services/Database'
import {useMembers} from './useMembers'

jest.mock('#/data/backend', () => ({}))

test('a row shows a local change until the list is read again', async () => {
  const answers: ((members: ListedMember[]) => void)[] = []
  jest.spyOn(Database, 'fetchAllUsers').mockImplementation(() => new Promise(resolve => answers.push(resolve)))
  jest.spyOn(Database, 'fetchUserPrivileges').mockResolvedValue(null)
  const answer = (...names: string[]) =>
    act(async () => answers.pop()?.(names.map((firstName, n) => ({uid: `${n}`, firstName}))))
  const {result, rerender} = await renderHook(useMembers, {initialProps: {generation: 0}})
  const names = () => result.current.entries.map(({firstName}) => firstName)
  const change = (uid: string, firstName: string) => act(async () => result.current.onUserUpdated({uid, firstName}))

  await answer('Ann', 'Bo')
  await change('0', 'Anna')
  expect(names()).toEqual(['Anna', 'Bo'])

  await rerender({generation: 1})
  // The pending response may lack this change.
  await change('1', 'Bob')
  await answer('Annika', 'Bo')
  expect(names()).toEqual(['Annika', 'Bob'])
})
