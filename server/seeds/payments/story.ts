import {inboxPath} from '../../api/inbox.ts'
import {read} from '../../api/rights.ts'
import type {StoredAccount} from '../../processor/store.ts'
import {uidOf} from '../people.ts'
import {daysAgo, iso} from '../time.ts'
import {appID} from './account.ts'
import {records, then} from './past.ts'

/*
 * Who was billed at Otter Creek, and who has paid. The processor itself plays it, day by day, so that every sum, attempt
 * and renewal is what it would be.
 */

const [ivy, jonah, tess, abel] = ['501', '502', '503', '504'] as const

const bills: Record<string, string> = {}

type Day = ReturnType<typeof then>

const days: Record<number, (day: Day) => void> = {
  75(day) {
    day.pays('nora', 'card')
    day.subscribe('nora', ivy, 'prod_afternoons')
  },
  70(day) {
    day.pays('sam', 'bank')
    day.subscribe('sam', tess, 'prod_afternoons', {coupon: 'sibling'})
  },
  40(day) {
    bills.tidePools = day.bill('nora', ivy, 'Tide Pool Trip', 1800, {due: 14})
  },
  37: day => day.paysBill(bills.tidePools),
  30(day) {
    bills.costume = day.bill('nora', jonah, 'Winter Concert Costume', 3250, {due: 14, isCash: true})
  },
  26: day => day.getsCash(bills.costume),
  25: day => day.bill('sam', tess, 'Summer Camp Deposit', 25_000),
  24: day => day.bill('nora', jonah, 'Lunch Tickets', 9000, {due: 10}),
  16(day) {
    day.refuses('sam', 'Your bank returned this payment.')
    day.bill('sam', tess, 'Ski Day', 6000)
  },
  12: day => day.buys('nora', 'prod_hoodie', {Size: 'M'}),
  5: day => day.bill('lucia', abel, 'Aquarium Trip', 1800, {due: 14}),
  3(day) {
    day.bill('lucia', abel, 'Recorder', 1250, {due: 14, isCash: true})
    day.subscribe('sam', tess, 'prod_violin', {trialDays: 20})
  },
  2: day => day.bill('nora', jonah, 'Picture Day', 2450, {due: 14}),
  1(day) {
    day.refuses('nora', 'Your card has insufficient funds.')
    day.bill('nora', ivy, 'Violin Rental', 4500)
  },
  0(day) {
    day.refuses('nora', null)
    day.refuses('sam', null)
  },
}

for (let ago = 75; ago >= 0; ago--) {
  const day = then(ago)
  day.goOn()
  days[ago]?.(day)
}

// Older news has been read.
for (const person of ['nora', 'sam', 'lucia'] as const) {
  const place = `${inboxPath(appID, uidOf(person))}/all`
  const entries = (records.get(place) ?? {}) as Record<string, {timestamp: string}>
  const old = Object.keys(entries).filter(key => (entries[key]?.timestamp ?? '') < iso(daysAgo(7)))
  records.update(Object.fromEntries(old.map(key => [`${place}/${key}/unopened`, null])))
}

/** The app with its payers' news, and its account at the payment processor. */
export const payingSchool = records.get(`/apps/${appID}`)
export const payingSchoolsAccount = read<Record<string, StoredAccount>>(records, '/connectedAccounts')
export const noraBought = {commerce: records.get(`/users/${uidOf('nora')}/commerce`)}
