/*
 * Runs the hook through a first page, a failed full load, a retry and a cleared search. The steps
 * build on each other, since they share one rendered hook and its state.
 */
import {act, renderHook} from '@testing-library/react-native'
import {NoResponseError} from '#/core/outcomes'
import type {RecordKind} from './kinds'
import {useRecords} from './useRecords'

// Passes the reading through unchanged, so that the test needs no admin check.
jest.mock('../rejectUnlessPaymentsAdmin', () => ({rejectUnlessPaymentsAdmin: (reading: unknown) => reading}))

test('if loading all entries fails, the first page stays, and a retry shows all entries', async () => {
  // A limit of null asks for all entries, a number for one page.
  const read = jest.fn(async (limit: number | null) => (limit ? ['first'] : ['first', 'second']))
  const kind = {name: 'records', read} as unknown as RecordKind<string>
  const {result} = await renderHook(() => useRecords(kind, 1))
  expect(result.current).toMatchObject({entries: ['first'], isComplete: false, isLoading: false})

  jest.spyOn(console, 'log').mockImplementation(() => {})
  const failure = new NoResponseError('readFailed')
  read.mockRejectedValueOnce(failure)
  await act(async () => result.current.load({isComplete: true}))
  expect(result.current).toMatchObject({entries: ['first'], isComplete: false, failure})

  // The failed load has already stored `isComplete: true` as its option, so the retry reads
  // everything, not just the first page.
  await act(async () => result.current.refetch())
  expect(result.current).toMatchObject({entries: ['first', 'second'], isComplete: true, failure: undefined})

  // `load` clears the search, `refetch` doesn't.
  await act(async () => result.current.setQuery('second'))
  await act(async () => result.current.load({isComplete: result.current.isComplete}))
  expect(result.current).toMatchObject({entries: ['first', 'second'], query: ''})
})
