import {act, renderHook} from '@testing-library/react-native'
import {useChildActivity} from './useChildActivity'

const mockResponses: ((posts: object) => void)[] = []
let mockReturn = () => {}

jest.mock('@react-navigation/native', () => ({useIsFocused: () => true}))
jest.mock('#/services/School', () => ({School: {getDatabaseAppID: () => 'elementary'}}))
jest.mock('#/services/Firebase', () => ({Firebase: {getUserID: () => 'nora'}}))
jest.mock('#/services/Database', () => ({
  Database: {
    fetchAllUserData: async () => ({wfIDs: {wfUserID: 101}}),
    wfFetchOwnChildren: async () => ({data: [{id: 7, first_name: 'Ivy', last_name: 'Whitfield'}]}),
    wfFetchOwnChildActivity: () => new Promise(resolve => mockResponses.push(resolve)),
  },
}))
jest.mock('#/people/connectedSchool', () => ({
  isSchoolConnected: async () => true,
  shouldFetchChildren: async () => true,
}))
jest.mock('#/people/postNames', () => ({
  dataOrUndefined: (request: Promise<{data: object}>) => request.then(({data}) => data),
  fetchPostNamesForParent: async () => ({}),
}))
jest.mock('#/ui/useOnRefocus', () => ({
  useOnRefocus: (onReturn: () => void) => {
    mockReturn = onReturn
  },
}))

test('the inbox waits for the children’s activity, but only for a limited time', async () => {
  jest.useFakeTimers()
  const {result, unmount} = await renderHook(useChildActivity)
  expect(result.current).toMatchObject({isAwaited: true, items: []})
  await act(async () => mockResponses.pop()?.({data: [{id: 1, date: '2026-11-03', normalized_text: 'Built a dam'}]}))
  expect(result.current).toMatchObject({isAwaited: false, isLoading: false, items: [{title: 'Ivy Whitfield'}]})

  // The member returns to the inbox, and the school's response has no data.
  await act(async () => mockReturn())
  await act(async () => mockResponses.pop()?.({}))
  expect(result.current.items).toHaveLength(1)
  await unmount()

  const slow = await renderHook(useChildActivity)
  await act(async () => jest.advanceTimersByTime(2600))
  expect(slow.result.current).toMatchObject({isAwaited: false, isLoading: true})
  jest.useRealTimers()
})
