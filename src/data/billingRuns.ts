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

/** The server remembers its answers longer than this. */
const longest = 6 * 24 * 60 * 60 * 1000
const isTooOld = (at: number) => at < Date.now() - longest

/** Those that are being sent. */
const underWay = new Set<string>()

/** Of a child, what names it to the office: the rest of its record has no place on the device. */
function withoutRecords({account, ...bill}: OpenBill): OpenBill {
  if (account.type === 'user') return {...bill, account}
  const {id, first_name, last_name, profile_photo} = account.child
  return {...bill, account: {...account, child: {id, first_name, last_name, profile_photo}}}
}

/** Keeps on the device what nobody has answered yet, and forgets a run when there is nothing left of that. */
async function keep(place: string, at: number, {bills, ...run}: BillingRun) {
  if (!build.backend.knowsRepeatedRequests) return
  const unanswered = bills.filter(bill => bill.unanswered).map(withoutRecords)
  if (unanswered.length === 0) return kept.drop(place)
  // Where the device has no room for it, only this run of the app knows it.
  await kept.keep(place, {at, run: {...run, bills: unanswered}}).catch(() => {})
}

/** A place on the device for what is sent, so that a run which the app didn't survive can be finished. */
export function billingRun(earlier?: Pick<InterruptedRun, 'place' | 'at'>) {
  const place = earlier?.place ?? placeInApp(generateRandomCode(10))
  /** When the first of what is still unanswered was sent: trying again doesn't make the server remember it any longer. */
  let at = earlier?.at ?? 0
  return {
    place,
    /** Whose members are billed, also when somebody opens another app meanwhile. */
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

/** Runs of this person in this app of which nobody knows how they ended. */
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

/** The next person on a shared device must not find whom somebody billed. */
export const forgetBillingRuns = kept.dropAll
