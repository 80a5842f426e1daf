import type {BillingRun, InterruptedRun, OpenBill} from '#/core/billing'
import {generateRandomCode} from '#/core/chance'
import {getDatabaseAppID} from '#/core/currentApp'
import {build} from '#build/build'
import {waitingItems} from './waitingItems'

type Kept = {at: number; run: BillingRun}

const kept = waitingItems<Kept>(
  'billing',
  ({at, run: {draft, bills}}) =>
    at && draft.items && bills.every(({account, unanswered}) => account.userID && unanswered?.every(({key}) => key)),
)

const placeInApp = (name: string) => kept.placeFor(`${getDatabaseAppID()}-${name}`)

/** The server remembers its replies longer than this. */
const longest = 6 * 24 * 60 * 60 * 1000
const isTooOld = (at: number) => at < Date.now() - longest

/** Storage keys of the runs that are being sent. */
const underWay = new Set<string>()

/** Keeps only a child's name, photo and id: the rest of the record shouldn't be stored on the device. */
function withoutRecords({account, ...bill}: OpenBill): OpenBill {
  if (account.type === 'user') return {...bill, account}
  const {id, first_name, last_name, profile_photo} = account.child
  return {...bill, account: {...account, child: {id, first_name, last_name, profile_photo}}}
}

/** Stores the unanswered requests of a run on the device. Removes the run if there are none left. */
async function keep(place: string, at: number, {bills, ...run}: BillingRun) {
  if (!build.backend.knowsRepeatedRequests) return
  const unanswered = bills.filter(bill => bill.unanswered).map(withoutRecords)
  if (unanswered.length === 0) return kept.drop(place)
  // If it can't be stored, the run is known only until the app ends.
  await kept.keep(place, {at, run: {...run, bills: unanswered}}).catch(() => {})
}

/** Stores a billing run on the device while it is being sent, so that it can be finished if the app is closed. */
export function billingRun(earlier?: Pick<InterruptedRun, 'place' | 'at'>) {
  const place = earlier?.place ?? placeInApp(generateRandomCode(10))
  /**
   * When the first of the unanswered requests was sent. Retries don't make the server remember its reply any longer.
   */
  let at = earlier?.at ?? 0
  return {
    place,
    /** The app whose members are billed, even if the user opens another one meanwhile. */
    databaseAppID: getDatabaseAppID(),
    begin(sent: BillingRun) {
      if (isTooOld(at)) at = Date.now()
      underWay.add(place)
      return keep(place, at, sent)
    },
    async end(left: BillingRun) {
      await keep(place, at, left)
      if (!left.bills.some(({unanswered}) => unanswered)) at = 0
      underWay.delete(place)
    },
  }
}

/** Runs of this user in this app whose outcome is unknown. */
export async function unfinishedBillingRuns(): Promise<InterruptedRun[]> {
  const runs = await kept.find(placeInApp(''))
  return runs.flatMap(([place, {at, run}]) => {
    if (underWay.has(place)) return []
    const {start, end} = run.draft
    const draft = {...run.draft, start: start && new Date(start), end: end && new Date(end)}
    return {...run, draft, place, at, isTooOld: isTooOld(at)}
  })
}

export const forgetBillingRun = ({place}: InterruptedRun) => kept.drop(place)

/** The next user of a shared device must not see who was billed. */
export const forgetBillingRuns = kept.dropAll
