import type {Coupon} from '#/core/paymentRecords'
import type {IdempotencyKey, NewInvoice} from '../api/payments/processor.ts'
import {processEach} from '../backgroundJobs.ts'
import {sumOf} from '../money.ts'
import {RefusedError} from '../records.ts'
import {secondsNow, secondsPerDay} from '../seconds.ts'
import {methodOf, withAmountsForCurrentMethod, withAmountsForMethod} from './amountDue.ts'
import {discounted, redeem} from './coupons.ts'
import {invoiceReply} from './replies.ts'
import {
  type AccountContext,
  allAccountContexts,
  customerIn,
  type Method,
  newID,
  type ProcessorContext,
  recordIn,
  type StoredAccount,
  type StoredCharge,
  type StoredCustomer,
  type StoredInvoice,
  saveRecord,
  updateAccount,
} from './store.ts'

/** Seconds from the first, second and third refusal to the next automatic attempt. None follows the fourth refusal. */
const retryDelays = [3, 5, 7].map(days => days * secondsPerDay)

/** The record that an earlier call with the same idempotency key has created. */
export const findByIdempotencyKey = <Stored extends {key?: string | undefined}>(
  key: IdempotencyKey | undefined,
  records: Record<string, Stored> = {},
) => (key === undefined ? undefined : Object.values(records).find(record => record.key === key))

// New invoices

type InvoiceDetails = Pick<StoredInvoice, 'collection_method' | 'subscription' | 'metadata' | 'key'> & {
  customer: StoredCustomer
  lines: {description: string; amount: number}[]
  coupon?: Coupon | undefined
  days_until_due?: number | undefined
  /** The payment method to charge. */
  method?: Method | undefined
  /** The invoice is for a purchase on the checkout page, or for its renewal. These have no fees. */
  isPurchase?: true | undefined
  /** When the invoice was due to be created. This is in the past if the server was off then. */
  created?: number
  /** The highest invoice number so far. By default, it is looked up. */
  previousNumber?: number | undefined
  /**
   * Metadata of the charge. Set only for a purchase on the checkout page, where the buyer sees the result. So they get
   * no notification.
   */
  chargeMetadata?: StoredCharge['metadata']
}

export const highestInvoiceNumber = ({invoices = {}}: StoredAccount) =>
  Object.values(invoices).reduce((max, {number}) => Math.max(max, Number(number)), 0)

/** Creates an invoice. With automatic collection, it is charged immediately. */
export function issueInvoice(seller: AccountContext, details: InvoiceDetails): StoredInvoice {
  const {account} = seller
  const {
    customer,
    lines,
    coupon,
    days_until_due = 0,
    method,
    isPurchase,
    previousNumber,
    chargeMetadata,
    ...rest
  } = details
  const now = secondsNow(seller)
  const fullPrice = sumOf(lines)
  const discountedPrice = discounted(fullPrice, coupon)
  const draft = {lines, amount: discountedPrice, metadata: rest.metadata, isPurchase}
  const {fees, description} = seller.api.completeInvoice(account.appID, draft)
  const invoice: StoredInvoice = {
    created: now,
    ...rest,
    id: newID(seller, 'in'),
    number: String((previousNumber ?? highestInvoiceNumber(account)) + 1).padStart(4, '0'),
    status: 'open',
    paid: false,
    customer: customer.id,
    customer_name: customer.name,
    customer_email: customer.email,
    description,
    lines: {data: [...lines, ...fees]},
    ...(coupon && {discounts: [{coupon}]}),
    subtotal: fullPrice + sumOf(fees),
    total: discountedPrice + sumOf(fees),
    amount_due: discountedPrice + sumOf(fees),
    amount_paid: 0,
    attempt_count: 0,
    // Counted from now, since the payer gets the invoice now, even if it should have been created earlier.
    ...(rest.collection_method === 'send_invoice' && {due_date: now + days_until_due * secondsPerDay}),
  }
  // The invoice with the amounts for the current payment method. `invoice` itself contains the discount for bank
  // accounts. It is stored like that while it is unpaid, since the payer can still change the payment method.
  const invoiceToPay = withAmountsForMethod(invoice, method)
  const outcome =
    invoiceToPay.total === 0
      ? {invoice: asPaid(invoiceToPay, now)}
      : rest.collection_method === 'charge_automatically'
        ? outcomeOfCharge(seller, customer, invoice, method, {metadata: chargeMetadata})
        : {invoice}
  saveOutcome(seller, outcome)
  if (!chargeMetadata) seller.api.onInvoice(account.appID, customer.userID, invoiceReply(seller, outcome.invoice))
  return outcome.invoice
}

/** Creates an invoice for the API. A repeated call with the same idempotency key returns the existing one. */
export function createInvoice(
  seller: AccountContext,
  {customer: id, coupon, ...details}: NewInvoice,
  key?: IdempotencyKey,
) {
  const existing = findByIdempotencyKey(key, seller.account.invoices)
  if (existing) return existing
  const customer = customerIn(seller, id)
  const method = methodOf(seller.account, {customer: id})
  return issueInvoice(seller, {...details, key, customer, method, coupon: redeem(seller, coupon)})
}

// Payments

type Payment = Pick<StoredCharge, 'amount' | 'description' | 'metadata' | 'invoice' | 'key'> & {method: Method}

/** The successful or refused charge of a payment method. It isn't stored yet. */
export function newCharge(
  seller: AccountContext,
  customer: StoredCustomer,
  {method, ...payment}: Payment,
): StoredCharge {
  const {type, card, us_bank_account, refusal} = method
  return {
    id: newID(seller, 'ch'),
    created: secondsNow(seller),
    ...payment,
    ...(refusal ? {status: 'failed', failure_code: 'card_declined', failure_message: refusal} : {status: 'succeeded'}),
    customer: customer.id,
    billing_details: {name: customer.name, email: customer.email},
    payment_method_details: {type, card, us_bank_account},
  }
}

/** A changed invoice, with the charge that changed it. */
type Outcome = {invoice: StoredInvoice; charge?: StoredCharge}

const asPaid = (invoice: StoredInvoice, now: number): StoredInvoice => ({
  ...invoice,
  status: 'paid',
  paid: true,
  amount_paid: invoice.total,
  amount_due: 0,
  next_payment_attempt: undefined,
  status_transitions: {paid_at: now},
})

/**
 * Charges an invoice and returns the result, which isn't stored yet. After a refusal, it contains the time of the next
 * attempt, if there is one.
 */
export function outcomeOfCharge(
  seller: AccountContext,
  customer: StoredCustomer,
  invoice: StoredInvoice,
  method?: Method,
  details: Pick<StoredCharge, 'metadata' | 'key'> = {},
): Outcome {
  const now = secondsNow(seller)
  const [firstLine] = invoice.lines.data
  const invoiceToPay = withAmountsForMethod(invoice, method)
  const payment = {
    ...details,
    amount: invoiceToPay.amount_due,
    description: firstLine?.description,
    invoice: invoice.id,
  }
  const charge = method && newCharge(seller, customer, {...payment, method})
  const latestCharge = charge && {latest_charge: charge.id}
  if (charge?.status === 'succeeded') {
    return {invoice: {...asPaid(invoiceToPay, now), payment_intent: {status: 'succeeded', ...latestCharge}}, charge}
  }
  const retryDelay =
    invoice.collection_method === 'charge_automatically' ? retryDelays[invoice.attempt_count] : undefined
  const message = charge?.failure_message ?? 'There is no card or bank account to charge any more.'
  const refused: StoredInvoice = {
    ...invoice,
    attempt_count: invoice.attempt_count + 1,
    next_payment_attempt: retryDelay && now + retryDelay,
    payment_intent: {status: 'requires_payment_method', last_payment_error: {message}, ...latestCharge},
  }
  return {invoice: refused, ...(charge && {charge})}
}

/** Whether an automatic payment was refused and the invoice is still unpaid. */
export const hasRefusedPayment = ({status, collection_method, payment_intent}: StoredInvoice) =>
  status === 'open' && collection_method === 'charge_automatically' && Boolean(payment_intent?.last_payment_error)

function saveOutcome(seller: AccountContext, {invoice, charge}: Outcome) {
  saveRecord(seller, 'invoices', invoice)
  if (charge) saveRecord(seller, 'charges', charge)
}

/**
 * Stores changed invoices, and updates the status of their subscriptions: "past_due" while a refused payment is open.
 *
 * A subscription's status depends on all its invoices. So `all` must contain at least every invoice of the customers
 * whose invoices have changed.
 */
export function saveOutcomes(
  seller: AccountContext,
  outcomes: Outcome[],
  all = Object.values(seller.account.invoices ?? {}),
) {
  const changed = Object.fromEntries(outcomes.map(({invoice}) => [invoice.id, invoice]))
  const refusedInvoices = all.filter(invoice => hasRefusedPayment(changed[invoice.id] ?? invoice))
  const overdueSubscriptions = new Set(refusedInvoices.map(({subscription}) => subscription))
  for (const outcome of outcomes) {
    saveOutcome(seller, outcome)
    const {subscription: id = ''} = outcome.invoice
    const state = seller.account.subscriptions?.[id]?.status
    if (!state || state === 'canceled' || state === 'trialing') continue
    updateAccount(seller, {[`subscriptions/${id}/status`]: overdueSubscriptions.has(id) ? 'past_due' : 'active'})
  }
}

function findOpenInvoice({account}: AccountContext, id: string) {
  const invoice = recordIn(account.invoices, id)
  if (!invoice) throw new RefusedError('There is no such invoice.')
  if (invoice.status === 'paid') throw new RefusedError('This invoice is paid already.')
  if (invoice.status === 'void') throw new RefusedError('This invoice was canceled.')
  return invoice
}

/** Charges an invoice now. */
export function payInvoice(seller: AccountContext, id: string, key?: IdempotencyKey) {
  const {invoices, charges} = seller.account
  const storedInvoice = recordIn(invoices, id)
  // An earlier call with the same idempotency key has paid the invoice.
  if (storedInvoice?.paid && key && charges?.[storedInvoice.payment_intent?.latest_charge ?? '']?.key === key) return
  const invoice = findOpenInvoice(seller, id)
  const method = methodOf(seller.account, invoice)
  if (!method) throw new RefusedError('Add a way to pay first.')
  saveOutcomes(seller, [outcomeOfCharge(seller, customerIn(seller, invoice.customer), invoice, method, {key})])
}

export function cancelInvoice(seller: AccountContext, id: string) {
  const {next_payment_attempt, ...invoice} = withAmountsForCurrentMethod(seller.account, findOpenInvoice(seller, id))
  saveOutcomes(seller, [{invoice: {...invoice, status: 'void'}}])
}

export function markPaid(seller: AccountContext, id: string) {
  const invoice = withAmountsForCurrentMethod(seller.account, findOpenInvoice(seller, id))
  saveOutcomes(seller, [{invoice: {...asPaid(invoice, secondsNow(seller)), paid_out_of_band: true}}])
}

/**
 * Charges all invoices whose next attempt is due, in one transaction per customer. Stops at the time `until` (by
 * `performance.now()`), and the next call continues.
 */
export function retryRefusedPayments(context: ProcessorContext, until?: number) {
  const now = secondsNow(context)
  const isDue = ({next_payment_attempt: time}: StoredInvoice) => time !== undefined && time <= now
  // Each account is read only once. Reading all its invoices again after each payment would take minutes if many are
  // due.
  for (const seller of allAccountContexts(context)) {
    const all = Object.values(seller.account.invoices ?? {})
    if (!all.some(isDue)) continue
    const retry = (invoice: StoredInvoice) =>
      outcomeOfCharge(seller, customerIn(seller, invoice.customer), invoice, methodOf(seller.account, invoice))
    const invoicesByPayer = [...Map.groupBy(all, ({customer}) => customer).values()]
    processEach(
      context.records,
      invoicesByPayer.filter(invoices => invoices.some(isDue)),
      invoices => saveOutcomes(seller, invoices.filter(isDue).map(retry), invoices),
      until,
    )
  }
}
