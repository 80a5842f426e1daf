import type {BillingRun} from '#/core/billing'
import {billingRun, removeBillingRun, unfinishedBillingRuns} from './billingRuns'

jest.mock('./signIn', () => ({getUserID: () => 'priya'}))
jest.mock('expo-crypto', () => ({getRandomValues: jest.requireActual('node:crypto').randomFillSync}))
const mockKept = new Map<string, string>()
jest.mock('#/device/textStorage', () => ({
  saveText: async (name: string, text: string) => mockKept.set(name, text),
  removeText: async (name: string) => mockKept.delete(name),
  loadTexts: async () => [...mockKept],
}))

const day = 24 * 3_600_000
const sent = {draft: {items: []}, bills: [{account: {type: 'user', userID: 'nora', name: 'Nora'}, unanswered: []}]}

test('an interrupted run can’t be finished once the server may have forgotten its replies, and stays until an admin discards it', async () => {
  jest.useFakeTimers()
  const run = sent as unknown as BillingRun
  const first = billingRun()
  await first.begin(run)
  await first.end(run)
  jest.advanceTimersByTime(5 * day)
  const [earlier] = await unfinishedBillingRuns()
  const again = billingRun(earlier)
  await again.begin(run)
  await again.end(run)
  expect(await unfinishedBillingRuns()).toMatchObject([{isTooOld: false}])
  jest.advanceTimersByTime(30 * day)
  const [old] = await unfinishedBillingRuns()
  expect(old).toMatchObject({...sent, isTooOld: true})
  if (old) await removeBillingRun(old)
  expect(await unfinishedBillingRuns()).toEqual([])

  // Once everything is answered, the next submission starts another run.
  await again.end({...run, bills: []})
  await again.begin(run)
  await again.end(run)
  expect(await unfinishedBillingRuns()).toMatchObject([{isTooOld: false}])
})
