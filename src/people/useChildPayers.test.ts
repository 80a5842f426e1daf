import {act, renderHook} from '@testing-library/react-native'
import {Database} from '#/services/Database'
import type {ReadResult} from '#/ui/reading'
import {useChildPayers} from './useChildPayers'

test('the members are read again when a new member pays for a child', async () => {
  let show: Parameters<typeof Database.subscribeToWFChildrenData>[0]
  jest.spyOn(Database, 'subscribeToWFChildrenData').mockImplementation(listener => {
    show = listener
    return () => {}
  })
  const refresh = jest.fn(async () => {})
  const members = (...uids: string[]) =>
    ({isLoading: false, value: uids.map(uid => ({uid})), refetchSilently: refresh}) as unknown as ReadResult<
      {uid: string}[]
    >
  const {rerender} = await renderHook(useChildPayers, {initialProps: members('nora')})
  const pays = (uid: string) => act(async () => show?.({502: {billingUserID: uid}}))

  await pays('nora')
  expect(refresh).not.toHaveBeenCalled()
  await pays('reid')
  expect(refresh).toHaveBeenCalledTimes(1)
  await rerender(members('nora', 'reid'))
  expect(refresh).toHaveBeenCalledTimes(1)
})
