import type {BillingRun, InterruptedRun, PendingBill} from '#/core/billing'
import {getDatabaseAppID} from '#/core/currentApp'
import {generateRandomCode} from '#/core/random'
import {build} from '#build/build'
import {pendingStore} from './pendingStore'

type StoredRun = {at: number; run: BillingRun}

const store = pendingStore<StoredRun>(
  'billing',
  ({at, run: {draft, bills}}) =>
    at && draft.items && bills.every(({account, unanswered}) => account.userID && unanswered?.every(({key}) => key)),
)

const keyInApp = (name: string) => store.keyFor(`${getDatabaseAppID()}-${name}`)

/** Time in ms during which an interrupted run can be finished. The server remembers its replies longer than this. */
const maxAge = 6 * 24 * 60 * 60 * 1000
const isTooOld = (startedAt: number) => startedAt < Date.now() - maxAge

/** Storage keys of the runs that are being sent. */
const running = new Set<string>()

/** Keeps only a child's name, photo and id: the rest of the record shouldn't be stored on the device. */
function withoutRecords({account, ...bill}: PendingBill): PendingBill {
  if (account.type === 'user') return {...bill, account}
  const {id, first_name, last_name, profile_photo} = account.child
  return {...bill, account: {...account, child: {id, first_name, last_name, profile_photo}}}
}

/** Stores the unanswered requests of a run on the device. Removes the run if there are none left. */
async function saveRun(storageKey: string, startedAt: number, {bills, ...run}: BillingRun) {
  if (!build.backend.supportsIdempotencyKeys) return
  const unanswered = bills.filter(bill => bill.unanswered).map(withoutRecords)
  if (unanswered.length === 0) return store.remove(storageKey)
  // A run that can't be stored is sent anyway, but can't be finished if the app is closed meanwhile.
  await store.save(storageKey, {at: startedAt, run: {...run, bills: unanswered}}).catch(() => {})
}

/** Stores a billing run on the device while it is being sent, so that it can be finished if the app is closed. */
export function storageForBillingRun(interruptedRun?: Pick<InterruptedRun, 'storageKey' | 'at'>) {
  const storageKey = interruptedRun?.storageKey ?? keyInApp(generateRandomCode(10))
  /**
   * Time of the first unanswered request, or 0. Retries don't change it, since they don't make the server remember the
   * reply any longer.
   */
  let startedAt = interruptedRun?.at ?? 0
  return {
    storageKey,
    /** The app whose members are billed, even if the user opens another one meanwhile. */
    databaseAppID: getDatabaseAppID(),
    begin(run: BillingRun) {
      // This is a new run if `startedAt` is 0 or too old. In the second case, the admin has been told that the earlier
      // run can't be finished.
      if (isTooOld(startedAt)) startedAt = Date.now()
      running.add(storageKey)
      return saveRun(storageKey, startedAt, run)
    },
    async end(remainingRun: BillingRun) {
      await saveRun(storageKey, startedAt, remainingRun)
      if (!remainingRun.bills.some(({unanswered}) => unanswered)) startedAt = 0
      running.delete(storageKey)
    },
  }
}

/** Runs of this user in this app whose outcome is unknown. */
export async function unfinishedBillingRuns(): Promise<InterruptedRun[]> {
  const runs = await store.loadAll(keyInApp(''))
  return runs.flatMap(([storageKey, {at, run}]) => {
    if (running.has(storageKey)) return []
    const {start, end} = run.draft
    const draft = {...run.draft, start: start && new Date(start), end: end && new Date(end)}
    return {...run, draft, storageKey, at, isTooOld: isTooOld(at)}
  })
}

export const removeBillingRun = ({storageKey}: InterruptedRun) => store.remove(storageKey)

/** Removes the runs of all users, since the next user of a shared device must not see who was billed. */
export const removeBillingRuns = store.removeAll
