import {inboxPath} from '../../api/inbox.ts'
import type {StoredAccount} from '../../processor/store.ts'
import {read} from '../../records.ts'
import {accounts} from '../people.ts'
import {daysAgo, iso} from '../time.ts'
import {families} from '../wrenfield/families.ts'
import {appID} from './account.ts'
import {type Payer, pastDay, records, timeOfDailyJobs} from './past.ts'

/*
 * The billing history of Otter Creek. The fake payment processor replays it day by day, so that all amounts, failed
 * payments and renewals are consistent.
 */

const ivy: Payer = {...accounts.nora, childID: 501}
const jonah: Payer = {...accounts.nora, childID: 502}
const tess: Payer = {...accounts.sam, childID: 503}
const alba: Payer = {...accounts.lucia, childID: 504}
const {leo, freya, bram, mateo, saoirse, emil, dario, ines, august, mei} = families

/** Bills that people pay or cancel on a later day. */
const billIDs: Record<string, string> = {}

/** Functions for what happens on one day of the past: `pastDay(7).bill(…)` bills a payer seven days ago. */
type Day = ReturnType<typeof pastDay>

/**
 * The payments and invoices of each day. The keys count the days back from today.
 * - `pays` sets the payer's payment method.
 * - `refuses` makes the bank refuse the payer's payments from then on, or accept them again (null).
 * - `isWithBank` marks a bank payment as still being processed.
 */
const eventsByDaysAgo: Record<number, (day: Day) => void> = {
  104(day) {
    for (const child of [leo, bram, mei]) {
      day.pays(child, 'card')
      day.subscribe(child, 'prod_afternoons')
    }
  },
  98(day) {
    day.pays(freya, 'bank')
    day.subscribe(freya, 'prod_lunches')
  },
  91(day) {
    for (const child of [emil, dario]) {
      day.pays(child, 'card')
      day.subscribe(child, 'prod_lunches')
    }
    day.pays(ines, 'bank')
    day.subscribe(ines, 'prod_afternoons', {coupon: 'sibling'})
  },
  82(day) {
    day.pays(saoirse, 'card')
    day.subscribe(saoirse, 'prod_violin')
  },
  75(day) {
    day.pays(ivy, 'card')
    day.subscribe(ivy, 'prod_afternoons')
  },
  70(day) {
    day.pays(tess, 'bank')
    day.subscribe(tess, 'prod_afternoons', {coupon: 'sibling'})
  },
  45(day) {
    for (const child of [leo, dario, mei]) day.bill(child, 'Planetarium', 2200)
    billIDs.planetarium = day.bill(mateo, 'Planetarium', 2200, {due: 14, isCash: true})
  },
  41: day => day.getsCash(billIDs.planetarium),
  40(day) {
    billIDs.tidePools = day.bill(ivy, 'Tide Pool Trip', 1800, {due: 14})
  },
  37: day => day.paysBill(billIDs.tidePools),
  30(day) {
    billIDs.costume = day.bill(jonah, 'Winter Concert Costume', 3250, {due: 14, isCash: true})
  },
  26: day => day.getsCash(billIDs.costume),
  29: day => day.buys(leo, 'prod_hoodie', {Size: 'L'}),
  25: day => day.bill(tess, 'Summer Camp Deposit', 25_000),
  24: day => day.bill(jonah, 'Lunch Tickets', 9000, {due: 10}),
  21: day => day.bill(mateo, 'Canoe Day', 3500, {due: 14}),
  16(day) {
    day.refuses(tess, 'Your bank returned this payment.')
    day.bill(tess, 'Ski Day', 6000)
  },
  13: day => day.buys(dario, 'prod_hoodie', {Size: 'S'}),
  12: day => day.buys(ivy, 'prod_hoodie', {Size: 'M'}),
  11: day => day.buys(mei, 'prod_lunch', {}),
  9(day) {
    for (const child of [august, mei]) day.bill(child, 'Robot Kit', 4800, {due: 14})
    billIDs.book = day.bill(emil, 'Lost Library Book', 1450, {due: 14})
  },
  // The lost book was found under the bed.
  8: day => day.cancels(billIDs.book),
  7(day) {
    billIDs.seeds = day.bill(freya, 'Seeds and a Spade', 1900, {due: 14})
    // The payment for Saoirse's next weekly violin lesson will fail.
    day.refuses(saoirse, 'Your card has expired.')
  },
  6: day => day.isWithBank(billIDs.seeds),
  5: day => day.bill(alba, 'Aquarium Trip', 1800, {due: 14}),
  3(day) {
    day.bill(alba, 'Recorder', 1250, {due: 14, isCash: true})
    day.subscribe(tess, 'prod_violin', {trialDays: 20})
  },
  2: day => day.bill(jonah, 'Picture Day', 2450, {due: 14}),
  1(day) {
    day.refuses(ivy, 'Your card has insufficient funds.')
    day.bill(ivy, 'Violin Rental', 4500)
  },
  0(day) {
    day.refuses(ivy, null)
    day.refuses(tess, null)
    // This bill is charged at once, so that there is a payment this month, even on its first day.
    day.bill(mei, 'Morning at the Dairy', 2600)
  },
}

// `goOn` runs the payment processor's daily jobs, such as renewing subscriptions. `timeOfDailyJobs` returns the time
// for them.
for (let ago = Math.max(...Object.keys(eventsByDaysAgo).map(Number)); ago >= 0; ago--) {
  pastDay(ago, timeOfDailyJobs(ago)).goOn()
  eventsByDaysAgo[ago]?.(pastDay(ago))
}

// Older messages are marked as read.
for (const {uid} of [ivy, tess, alba, ...Object.values(families)]) {
  const path = `${inboxPath(appID, uid)}/all`
  const entries = (records.get(path) ?? {}) as Record<string, {timestamp: string}>
  const oldKeys = Object.keys(entries).filter(key => (entries[key]?.timestamp ?? '') < iso(daysAgo(7)))
  records.update(Object.fromEntries(oldKeys.map(key => [`${path}/${key}/unopened`, null])))
}

/** The record of the app, with the notifications that its payers have got. */
export const elementaryWithPayments = records.get(`/apps/${appID}`)
/** The app's account at the payment processor, by its id. */
export const elementaryConnectedAccounts = read<Record<string, StoredAccount>>(records, '/connectedAccounts')
/** The payment data in the record of this user, such as their orders. */
export const paymentDataOf = (uid: string) => ({commerce: records.get(`/users/${uid}/commerce`)})
