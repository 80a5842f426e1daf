import {withChildName} from '../../api/payments/children.ts'
import {ensureCustomer} from '../../api/payments/payers.ts'
import type {PaymentAccount} from '../../api/payments/processor.ts'
import {connectProcessor} from '../../connectProcessor.ts'
import {Tree} from '../../database/tree.ts'
import {type MethodKind, newMethod, setMethodAndRetryPayments} from '../../processor/customers.ts'
import {completePurchase} from '../../processor/purchases.ts'
import {
  type AccountContext,
  accountContext,
  accountPath,
  type Method,
  type StoredSession,
} from '../../processor/store.ts'
import type {Changes} from '../../records.ts'
import {elementary} from '../elementary.ts'
import {accounts, type Account as Person, uidOf} from '../people.ts'
import {dayAt, daysAgo, keyAt, minutesBefore} from '../time.ts'
import {families} from '../wrenfield/families.ts'
import {schoolConnections, wrenfield} from '../wrenfield/schools.ts'
import {account, accountID, appID, products} from './account.ts'

/**
 * A database that contains only one app, Otter Creek. The app's billing history is created here, and then copied into
 * the demo data.
 */
export const records = new Tree()
records.update({[`/apps/${appID}`]: elementary})
records.update({
  [`/apps/${appID}/commerce/config`]: {
    stripeConnect: {accountID},
    serviceFee: {enabled: true, percent: 0.037, thresholdDollarValue: 0},
    achDiscount: {enabled: true, percent: 0.03, thresholdDollarValue: 100},
    vantiloFees: {overallPercent: 0.01},
  },
  '/schoolConnections': schoolConnections,
  '/wrenfield': wrenfield,
  // The payers, by the child's id. The other children have no payer yet.
  [`/apps/${appID}/wfChildren`]: {
    501: {billingUserID: uidOf('nora')},
    503: {billingUserID: uidOf('sam')},
    504: {billingUserID: uidOf('lucia')},
    ...Object.fromEntries(Object.values(families).map(({uid, childID}) => [childID, {billingUserID: uid}])),
  },
  [accountPath(accountID)]: account,
  ...Object.fromEntries(
    [accounts.nora, ...Object.values(families)].map(({uid, email}) => [`/users/${uid}/email`, email]),
  ),
})

/** The person who is billed, and for which child. */
export type Payer = Person & {childID: number}

/** The payment method with a number of its own. `newMethod` gives the same number to all methods of one kind. */
function withOwnNumber({card, us_bank_account: account, ...method}: Method, {childID}: Payer): Method {
  const last4 = String((childID * 7919) % 10_000).padStart(4, '0')
  return {...method, ...(card && {card: {...card, last4}}), ...(account && {us_bank_account: {...account, last4}})}
}

/**
 * The time at which the payment processor runs its daily jobs, such as renewing subscriptions, `days` days ago. That is
 * ten o'clock on past days. Today it is now, since ten o'clock may still be ahead.
 */
export const timeOfDailyJobs = (days: number) => (days === 0 ? daysAgo(0) : dayAt('10:00', days))

/** The time of the payments `days` days ago. It differs from day to day, as it would in reality. */
const timeOf = (days: number) => minutesBefore(timeOfDailyJobs(days), (days * 37) % 150)

/**
 * Returns functions for everything that happens on one day: `pastDay(7).bill(…)` bills a payer seven days ago. The
 * payment processor acts as if it were that day.
 */
export function pastDay(days: number, time = timeOf(days)) {
  const pastRecords = {
    get: (path: string) => records.get(path),
    update: (changes: Changes) => records.update(changes),
    transaction: <Result>(step: () => Result) => records.transaction(step),
    newKey: () => keyAt(time),
  }
  const context = {records: pastRecords, accounts: {byID: () => null}, now: () => time}
  const {processorContext, processor, runDueJobs} = connectProcessor(context, '')
  const {invoices, subscriptions, purchases} = processor.account(accountID) as PaymentAccount
  const seller = () => accountContext(processorContext, accountID) as AccountContext
  const customer = (payer: Payer) =>
    ensureCustomer(
      {records: pastRecords, accounts: {byID: () => payer}},
      processor.account(accountID) as PaymentAccount,
      payer.uid,
    )

  return {
    goOn: runDueJobs,
    /** From now on, the payer pays with a new card, or from a new bank account. */
    pays(payer: Payer, kind: MethodKind) {
      const {id} = customer(payer)
      setMethodAndRetryPayments(seller(), id, withOwnNumber(newMethod(processorContext, kind), payer))
    },
    bill(payer: Payer, description: string, amount: number, terms: {due?: number; isCash?: true} = {}) {
      const {due, isCash} = terms
      const order = {
        customer: customer(payer).id,
        lines: [{description, amount}],
        metadata: {wfChildID: String(payer.childID), ...(isCash && {toBePaidOutOfBand: 'true' as const})},
      }
      return invoices.create(
        due
          ? {...order, collection_method: 'send_invoice', days_until_due: due}
          : {...order, collection_method: 'charge_automatically'},
      ).id
    },
    subscribe(payer: Payer, productID: string, more: {trialDays?: number; coupon?: string} = {}) {
      const {name = '', default_price} = products[productID] ?? {}
      const metadata = {wfChildID: String(payer.childID)}
      subscriptions.create({
        customer: customer(payer).id,
        items: [{price: default_price?.id ?? '', quantity: 1}],
        collection_method: 'charge_automatically',
        description: withChildName(pastRecords, appID, metadata, name),
        metadata,
        trial_period_days: more.trialDays,
        coupon: more.coupon,
      })
    },
    paysBill: (invoiceID = '') => invoices.pay(invoiceID),
    getsCash: (invoiceID = '') => invoices.markPaid(invoiceID),
    cancels: (invoiceID = '') => invoices.cancel(invoiceID),
    /** Marks the bill's bank payment as still being processed. */
    isWithBank: (invoiceID = '') =>
      records.update({[`${accountPath(accountID)}/invoices/${invoiceID}/payment_intent`]: {status: 'processing'}}),
    /** From now on, the bank refuses this payer's payments, or accepts them again. */
    refuses(payer: Payer, refusal: string | null) {
      const {id} = customer(payer)
      const method = seller().account.customers?.[id]?.defaultMethod
      records.update({[`${accountPath(accountID)}/customers/${id}/methods/${method}/refusal`]: refusal})
    },
    buys(payer: Payer, productID: string, answers: Record<string, string>) {
      const {id: customerID, name, email} = customer(payer)
      const metadata = {questionResponses: JSON.stringify(answers)}
      purchases.begin({userID: payer.uid, customer: customerID, product: productID, metadata})
      const [session] = Object.values(seller().account.sessions ?? {}).slice(-1) as [StoredSession]
      completePurchase(seller(), session, {
        price: session.product.default_price.unit_amount ?? 0,
        quantity: 1,
        card: 'card',
        customer_details: {name: name ?? '', email: email ?? ''},
        shipping_details: {
          name: name ?? '',
          address: {line1: '12 Mill Lane', city: 'Otter Creek', state: 'VT', postal_code: '05001'},
        },
      })
      // The URL of the receipt begins with the server's origin, which isn't known yet.
      records.update({[`/users/${payer.uid}/commerce/orders/${session.id}/receiptUrl`]: null})
    },
  }
}
