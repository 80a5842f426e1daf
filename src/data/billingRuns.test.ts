import type {BillingRun} from '#/core/billing'
import {removeBillingRun, storageForBillingRun, unfinishedBillingRuns} from './billingRuns'

jest.mock('./signIn', () => ({getUserID: () => 'priya'}))
jest.mock('expo-crypto', () => ({getRandomValues: jest.requireActual('node:crypto').randomFillSync}))
const mockStorage = new Map<string, string>()
jest.mock('#/device/textStorage', () => ({
  saveText: async (name: string, text: string) => mockStorage.set(name, text),
  removeText: async (name: string) => mockStorage.delete(name),
  loadTexts: async () => [...mockStorage],
}))

const day = 24 * 3_600_000
const runFields = {draft: {items: []}, bills: [{account: {type: 'user', userID: 'nora', name: 'Nora'}, unanswered: []}]}

test('a billing run interrupted weeks ago can’t be finished, but is listed until an admin discards it', async () => {
  jest.useFakeTimers()
  const run = runFields as unknown as BillingRun
  const firstAttempt = storageForBillingRun()
  await firstAttempt.begin(run)
  await firstAttempt.end(run)
  jest.advanceTimersByTime(5 * day)
  const [interruptedRun] = await unfinishedBillingRuns()
  const secondAttempt = storageForBillingRun(interruptedRun)
  await secondAttempt.begin(run)
  await secondAttempt.end(run)
  expect(await unfinishedBillingRuns()).toMatchObject([{isTooOld: false}])
  jest.advanceTimersByTime(30 * day)
  const [oldRun] = await unfinishedBillingRuns()
  expect(oldRun).toMatchObject({...runFields, isTooOld: true})
  if (oldRun) await removeBillingRun(oldRun)
  expect(await unfinishedBillingRuns()).toEqual([])

  // After all requests were answered, the next submission is a new run with its own start time.
  await secondAttempt.end({...run, bills: []})
  await secondAttempt.begin(run)
  await secondAttempt.end(run)
  expect(await unfinishedBillingRuns()).toMatchObject([{isTooOld: false}])
})
