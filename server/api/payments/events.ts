import {dollars} from '../../money.ts'
import type {Records} from '../../records.ts'
import type {World} from '../contract.ts'
import {arrival, canReceive, truncate} from '../inbox.ts'
import {holds, isStaff} from '../rights.ts'
import {namingChild} from './children.ts'
import {feesOn} from './fees.ts'
import {ownOrder} from './orders.ts'
import type {Invoice, Listener} from './processor.ts'

export type PaymentWorld = Pick<World, 'records' | 'now'> & {accounts: {byID(uid: string): {validSince: number} | null}}

/** Names somebody as they are signed in now: with another password, their account may be somebody else's. */
export const visitorOf = ({accounts}: Pick<PaymentWorld, 'accounts'>, uid: string) =>
  `${uid}-${accounts.byID(uid)?.validSince}`

/** What the payment processor asks and tells, and what comes of it. */
export const paymentEvents = ({records, accounts, now}: PaymentWorld): Listener => ({
  completing(appID, {lines, amount, metadata, isPurchase}) {
    return {
      // In the shop the price is the price.
      fees: isPurchase ? [] : feesOn(records, appID, amount, Boolean(metadata?.toBePaidOutOfBand)),
      description: purposeOf(records, appID, lines, metadata),
    }
  },

  maySee(appID, visitor, userID) {
    const uid = visitor.slice(0, visitor.lastIndexOf('-'))
    if (visitor !== visitorOf({accounts}, uid)) return false
    return uid === userID || holds(records, appID, {uid, staff: isStaff(uid)}, 'Commerce')
  },

  /** The payer finds it in their inbox, unless they have left. */
  billed(appID, userID, {id, total, paid, payment_intent, lines, metadata}) {
    if (total === 0 || !userID || !canReceive(records, appID, userID)) return
    const what = purposeOf(records, appID, lines.data, metadata)
    const refusal = payment_intent?.last_payment_error?.message
    // The inbox cuts titles after 24 characters, and the amount must stay whole.
    const [title, body] = paid
      ? [`Paid: ${dollars(total)}`, `${what}. Thank you!`]
      : refusal
        ? [`Refused: ${dollars(total)}`, `${what}. ${refusal} Please choose another way to pay.`]
        : [`New bill: ${dollars(total)}`, what]
    const entry = {title, body, timestamp: now().toISOString(), stripeInvoiceID: id}
    records.update(arrival(appID, userID, records.newKey(), entry))
  },

  /** Whoever has an account finds it again in the app. */
  bought(appID, purchase, order) {
    const {userID, id} = purchase
    if (!userID || !records.get(`/users/${userID}`)) return
    const own = JSON.parse(JSON.stringify(ownOrder(appID, purchase, order)))
    records.update({[`/users/${userID}/commerce/orders/${id}`]: own})
  },

  /** A change of the app's own record makes it look at the account again. */
  accountReady: appID => records.update({[`/apps/${appID}/commerce/changedAt`]: now().toISOString()}),
})

/** What the payer reads that a bill is for. */
function purposeOf(records: Records, appID: string, lines: Invoice['lines']['data'], notes: Invoice['metadata']) {
  return namingChild(records, appID, notes, truncate(lines[0]?.description ?? 'Your bill', 200))
}
