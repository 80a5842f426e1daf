import {act, renderHook} from '@testing-library/react-native'
import type {ListedMember} from '#/core/records'
import {Database} from '#/services/Database'
import {useMembers} from './useMembers'

jest.mock('#/data/backend', () => ({}))

test('a row shows a local change until a list arrives that was requested after the change', async () => {
  const pendingReads: ((members: ListedMember[]) => void)[] = []
  jest.spyOn(Database, 'fetchAllUsers').mockImplementation(() => new Promise(resolve => pendingReads.push(resolve)))
  jest.spyOn(Database, 'fetchUserPrivileges').mockResolvedValue(null)
  const respond = (...names: string[]) =>
    act(async () => pendingReads.pop()?.(names.map((firstName, n) => ({uid: `${n}`, firstName}))))
  const {result, rerender} = await renderHook(useMembers, {initialProps: {generation: 0}})
  const names = () => result.current.entries.map(({firstName}) => firstName)
  const change = (uid: string, firstName: string) => act(async () => result.current.onUserUpdated({uid, firstName}))

  await respond('Ann', 'Bo')
  await change('0', 'Anna')
  expect(names()).toEqual(['Anna', 'Bo'])

  // Requests the list again.
  await rerender({generation: 1})
  // The server may have read the list before this change, so the row must keep showing it.
  await change('1', 'Bob')
  await respond('Annika', 'Bo')
  expect(names()).toEqual(['Annika', 'Bob'])
})
