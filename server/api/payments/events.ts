import {formatCents} from '../../money.ts'
import type {Records} from '../../records.ts'
import type {ServerContext} from '../contract.ts'
import {isMemberOrStaff, newInboxEntry, truncate} from '../inbox.ts'
import {hasPrivilege, isStaff} from '../privileges.ts'
import {withChildName} from './children.ts'
import {feeAndDiscountLines} from './fees.ts'
import {ownOrder} from './orders.ts'
import type {Invoice, ProcessorCallbacks} from './processor.ts'

export type PaymentContext = Pick<ServerContext, 'records' | 'now'> & {
  accounts: {byID(uid: string): {validSince: number} | null}
}

/**
 * Identifies a user together with their current credentials. If the credentials change, the account may have another
 * owner. So older links to the processor's pages stop working.
 */
export const identityTokenOf = ({accounts}: Pick<PaymentContext, 'accounts'>, uid: string) =>
  `${uid}-${accounts.byID(uid)?.validSince}`

/** Answers the payment processor's questions and handles its events. */
export const processorCallbacks = ({records, accounts, now}: PaymentContext): ProcessorCallbacks => ({
  completeInvoice(appID, {lines, amount, metadata, isPurchase}) {
    return {
      // Purchases on the checkout page and their renewals cost what the buyer has seen there, without the app's fees.
      // "Out of band" means by cash or check.
      fees: isPurchase ? [] : feeAndDiscountLines(records, appID, amount, Boolean(metadata?.toBePaidOutOfBand)),
      description: purposeOf(records, appID, lines, metadata),
    }
  },

  canOpenPage(appID, userSession, ownerID) {
    const uid = userSession.slice(0, userSession.lastIndexOf('-'))
    if (userSession !== identityTokenOf({accounts}, uid)) return false
    return uid === ownerID || hasPrivilege(records, appID, {uid, staff: isStaff(uid)}, 'Commerce')
  },

  /** Notifies the payer in their inbox. Not for free invoices, nor if the payer has left the app. */
  onInvoice(appID, userID, {id, total, paid, payment_intent, lines, metadata}) {
    if (total === 0 || !userID || !isMemberOrStaff(records, appID, userID)) return
    const purpose = purposeOf(records, appID, lines.data, metadata)
    const refusal = payment_intent?.last_payment_error?.message
    // The inbox truncates titles after 24 characters, but the amount has to stay complete.
    const [title, body] = paid
      ? [`Paid: ${formatCents(total)}`, `${purpose}. Thank you!`]
      : refusal
        ? [`Refused: ${formatCents(total)}`, `${purpose}. ${refusal} Please choose another way to pay.`]
        : [`New invoice: ${formatCents(total)}`, purpose]
    const entry = {title, body, timestamp: now().toISOString(), stripeInvoiceID: id}
    records.update(newInboxEntry(appID, userID, records.newKey(), entry))
  },

  /** Stores the order in the buyer's own record, if they have an account. */
  onPurchase(appID, purchase, order) {
    const {userID, id} = purchase
    if (!userID || !records.get(`/users/${userID}`)) return
    // Removes undefined fields, which can't be stored.
    const storedOrder = JSON.parse(JSON.stringify(ownOrder(appID, purchase, order)))
    records.update({[`/users/${userID}/commerce/orders/${id}`]: storedOrder})
  },

  /** Makes open settings screens reload the payment account: they do so after each change to `commerce`. */
  onAccountReady: appID => records.update({[`/apps/${appID}/commerce/changedAt`]: now().toISOString()}),
})

/** Describes an invoice to its payer, by its first line. */
function purposeOf(records: Records, appID: string, lines: Invoice['lines']['data'], metadata: Invoice['metadata']) {
  return withChildName(records, appID, metadata, truncate(lines[0]?.description ?? 'Your invoice', 200))
}
