import {generateRandomCode} from '#/core/chance'
import {getDatabaseAppID} from '#/core/currentApp'
import type {InvoiceItem, InvoiceOptions, ProductItem, SubscriptionOptions} from '#/core/paymentRequests'
import {dropText, keepText, keptTexts} from '#/device/keptTexts'
import {build} from '#build/build'
import {getUserID} from './signIn'

/** What the server is asked for one account. `about` says to people what for, and how much. */
export type BillRequest = {about: string} & (
  | {kind: 'subscription'; items: ProductItem[]; options: SubscriptionOptions}
  | {kind: 'invoice'; items: InvoiceItem[]; options: InvoiceOptions}
)

/** With the key of its press, and the versions that were sent before and that nobody answered. */
export type KeyedRequest = BillRequest & {key: string; earlier?: KeyedRequest[]}

export type Bill = {userID: string; name: string; requests: KeyedRequest[]}

type Kept = {at: number; bills: Bill[]}

/** The server remembers its answers longer than this. */
const longest = 6 * 24 * 60 * 60 * 1000

const all = 'billing-'
const start = () => `${all}${getUserID()}-${getDatabaseAppID()}-`

/** Those that are under way, or whose screen is still open. */
const inHand = new Set<string>()

/**
 * Keeps what is about to be sent on the device, so that a run which the app didn't survive can be finished. Gives its
 * place there: `keep` puts in what is still open, and with nothing left it is forgotten; `leave` hands it on to the next
 * screen that looks.
 */
export function billingRun(place = start() + generateRandomCode(10)) {
  inHand.add(place)
  return {
    /** Whose members are billed, also when somebody opens another app meanwhile. */
    databaseAppID: getDatabaseAppID(),
    async keep(bills: Bill[]) {
      if (!build.backend.knowsRepeatedRequests) return
      const kept: Kept = {at: Date.now(), bills}
      // Where the device has no room for it, only this run of the app knows it.
      await (bills.length > 0 ? keepText(place, JSON.stringify(kept)) : dropText(place)).catch(() => {})
    },
    leave: () => inHand.delete(place),
  }
}

export type BillingRun = ReturnType<typeof billingRun>

/** Runs of this person in this app of which nobody knows how they ended. */
export async function unfinishedBillingRuns() {
  const texts = await keptTexts(start()).catch(() => [])
  return texts.flatMap(([place, text]) => {
    if (inHand.has(place)) return []
    const {at, bills} = JSON.parse(text) as Kept
    if (at > Date.now() - longest) return {place, at: new Date(at), bills}
    void dropText(place)
    return []
  })
}

/** The next person on a shared device must not find whom somebody billed. */
export async function forgetBillingRuns() {
  for (const [place] of await keptTexts(all).catch(() => [])) await dropText(place).catch(() => {})
}
