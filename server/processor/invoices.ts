import type {Coupon} from '#/core/paymentRecords'
import type {CommerceConfig} from '#/data/commerce'
import type {Records} from '../api/contract.ts'
import {arrival, type Changes, canReceive, together, truncate} from '../api/inbox.ts'
import {read} from '../api/rights.ts'
import {dealWithEach} from '../api/rounds.ts'
import {newCharge} from './charging.ts'
import {namingChild} from './childNames.ts'
import {
  type Account,
  accountPath,
  type Books,
  type Customer,
  day,
  keeping,
  type Method,
  newID,
  type Shop,
  type StoredCharge,
  type StoredInvoice,
  secondsNow,
  shopAt,
} from './store.ts'
import {discounted, feeLines} from './totals.ts'
import {dollars} from './words.ts'

/** How long after a refused attempt the next one comes. There is none after the last. */
const waits = [3, 5, 7].map(days => days * day)

const configOf = (records: Records, appID: string) =>
  read<CommerceConfig>(records, `/apps/${appID}/commerce/config`) ?? {}

/** What a customer pays with: a subscription may have a way of its own. */
export function methodOf({customers, subscriptions}: Account, customerID: string, subscriptionID?: string) {
  const {methods = {}, defaultMethod = ''} = customers?.[customerID] ?? {}
  const own = subscriptionID ? subscriptions?.[subscriptionID]?.method : undefined
  return methods[own ?? defaultMethod]
}

export type InvoiceOrder = Pick<StoredInvoice, 'collection_method' | 'subscription' | 'metadata'> & {
  customer: Customer
  lines: {description: string; amount: number}[]
  coupon?: Coupon | undefined
  days_until_due?: number | undefined
  /** What it will be paid with. */
  method?: Method | undefined
}

type Head = Pick<StoredInvoice, 'id' | 'number' | 'created'>

/** A bill as it stands before anybody pays. `now`: when the payer hears of it. */
function newInvoice(
  {created, ...head}: Head,
  now: number,
  config: CommerceConfig,
  {customer, lines, coupon, days_until_due = 0, method, ...rest}: InvoiceOrder,
): StoredInvoice {
  const ordered = lines.reduce((sum, {amount}) => sum + amount, 0)
  const left = discounted(ordered, coupon)
  const isOutOfBand = rest.metadata?.toBePaidOutOfBand !== undefined
  const fees = feeLines(left, config, {isOutOfBand, isByBank: method?.type === 'us_bank_account'})
  const extra = fees.reduce((sum, {amount}) => sum + amount, 0)
  return {
    ...rest,
    ...head,
    created,
    status: 'open',
    paid: false,
    customer: customer.id,
    customer_name: customer.name,
    customer_email: customer.email,
    lines: {data: [...lines, ...fees]},
    ...(coupon && {discounts: [{coupon}]}),
    subtotal: ordered + extra,
    total: left + extra,
    amount_due: left + extra,
    amount_paid: 0,
    attempt_count: 0,
    ...(rest.collection_method === 'send_invoice' && {due_date: now + days_until_due * day}),
  }
}

/** A bill after something happened to it, and the charge that did it. */
export type Outcome = {invoice: StoredInvoice; charge?: StoredCharge}

export const paid = (invoice: StoredInvoice, now: number): StoredInvoice => ({
  ...invoice,
  status: 'paid',
  paid: true,
  amount_paid: invoice.total,
  amount_due: 0,
  next_payment_attempt: undefined,
  status_transitions: {paid_at: now},
})

/** What becomes of a bill when what is due is charged. Nothing is stored yet. */
export function collected(books: Books, customer: Customer, invoice: StoredInvoice, method?: Method): Outcome {
  const now = secondsNow(books)
  const [first] = invoice.lines.data
  const charge =
    method &&
    newCharge(books, customer, {
      method,
      amount: invoice.amount_due,
      description: first?.description,
      invoice: invoice.id,
    })
  const latest = charge && {latest_charge: charge.id}
  if (charge?.status === 'succeeded') {
    return {invoice: {...paid(invoice, now), payment_intent: {status: 'succeeded', ...latest}}, charge}
  }
  const wait = invoice.collection_method === 'charge_automatically' ? waits[invoice.attempt_count] : undefined
  const message = charge?.failure_message ?? 'There is no way to pay any more.'
  const refused: StoredInvoice = {
    ...invoice,
    attempt_count: invoice.attempt_count + 1,
    next_payment_attempt: wait && now + wait,
    payment_intent: {status: 'requires_payment_method', last_payment_error: {message}, ...latest},
  }
  return {invoice: refused, ...(charge && {charge})}
}

/** What was refused and isn't paid yet. */
export const isBehind = ({status, collection_method, payment_intent}: StoredInvoice) =>
  status === 'open' && collection_method === 'charge_automatically' && Boolean(payment_intent?.last_payment_error)

/** What changes with bills and their charges: also whether their subscriptions are behind. `all`: at least their payers' bills. */
export function settling(
  {accountID, account}: Shop,
  outcomes: Outcome[],
  all = Object.values(account.invoices ?? {}),
): Changes {
  const changed = Object.fromEntries(outcomes.map(({invoice}) => [invoice.id, invoice]))
  const owed = all.filter(invoice => isBehind(changed[invoice.id] ?? invoice))
  const behind = new Set(owed.map(({subscription}) => subscription))
  const states = Object.values(changed).map(({subscription: id}): Changes => {
    const state = id && account.subscriptions?.[id]?.status
    const isOver = !state || state === 'canceled' || state === 'trialing'
    return isOver
      ? {}
      : {[`${accountPath(accountID)}/subscriptions/${id}/status`]: behind.has(id) ? 'past_due' : 'active'}
  })
  return together([...outcomes.map(outcome => storing(accountID, outcome)), ...states])
}

export const storing = (accountID: string, {invoice, charge}: Outcome) =>
  together([keeping(accountID, 'invoices', invoice), charge ? keeping(accountID, 'charges', charge) : {}])

/** The inbox entry that tells the payer of a new bill, unless they have left. */
function telling({records, now}: Books, appID: string, {userID}: Customer, {invoice, charge}: Outcome): Changes {
  if (!userID || !canReceive(records, appID, userID)) return {}
  const bought = truncate(invoice.lines.data[0]?.description ?? 'Your bill', 200)
  const what = namingChild(records, appID, invoice.metadata, bought)
  const [title, body] = invoice.paid
    ? [`Paid: ${dollars(invoice.total)}`, `${what}. Thank you!`]
    : charge
      ? [
          `Payment refused: ${dollars(invoice.total)}`,
          `${what}. ${charge.failure_message} Please choose another way to pay.`,
        ]
      : [`New bill: ${dollars(invoice.total)}`, what]
  const entry = {title, body, timestamp: now().toISOString(), stripeInvoiceID: invoice.id}
  return arrival(appID, userID, records.newKey(), entry)
}

export const lastNumber = ({invoices = {}}: Account) =>
  Object.values(invoices).reduce((most, {number}) => Math.max(most, Number(number)), 0)

/**
 * A new bill, charged at once when that is to happen by itself, and what tells the payer. `created`: when it was due to
 * be made; `hasFees`: whether the app's fees and discounts for bills count; `last`: the number of the bill before it.
 */
export function issued(
  books: Books,
  {appID, account}: Shop,
  order: InvoiceOrder,
  {created = secondsNow(books), hasFees = true, last = lastNumber(account)} = {},
): Outcome & {news: Changes} {
  const now = secondsNow(books)
  const number = String(last + 1).padStart(4, '0')
  const head = {id: newID(books.records, 'in'), number, created}
  const invoice = newInvoice(head, now, hasFees ? configOf(books.records, appID) : {}, order)
  if (invoice.total === 0) return {invoice: paid(invoice, now), news: {}}
  const isAutomatic = order.collection_method === 'charge_automatically'
  const outcome = isAutomatic ? collected(books, order.customer, invoice, order.method) : {invoice}
  return {...outcome, news: telling(books, appID, order.customer, outcome)}
}

/** Makes a bill, with all that comes of it. */
export function bill(books: Books, shop: Shop, order: InvoiceOrder, more: Changes = {}) {
  const {news, ...outcome} = issued(books, shop, order)
  books.records.update(together([storing(shop.accountID, outcome), news, more]))
  return outcome.invoice
}

/** Charges a bill now, with the customer's default way to pay or that of its subscription. */
export function collect(books: Books, shop: Shop, customer: Customer, invoice: StoredInvoice): Outcome {
  const outcome = collected(books, customer, invoice, methodOf(shop.account, customer.id, invoice.subscription))
  books.records.update(settling(shop, [outcome]))
  return outcome
}

/** Charges bills whose next attempt has come, all of a payer in one step. `until`: the others wait for the next round. */
export function collectDue(books: Books, until?: number) {
  const {records} = books
  const now = secondsNow(books)
  for (const accountID of Object.keys(read<object>(records, '/connectedAccounts') ?? {})) {
    // Read once: to look through all bills again after each one would take minutes when many are due.
    const shop = shopAt(records, accountID)
    if (!shop) continue
    const {customers = {}} = shop.account
    const all = Object.values(shop.account.invoices ?? {})
    const isDue = ({next_payment_attempt: time}: StoredInvoice) => time !== undefined && time <= now
    if (!all.some(isDue)) continue
    const attempt = (invoice: StoredInvoice) => {
      const customer = customers[invoice.customer]
      if (!customer) throw new Error(`Nobody pays ${invoice.id}`)
      return collected(books, customer, invoice, methodOf(shop.account, customer.id, invoice.subscription))
    }
    const payers = [...Map.groupBy(all, ({customer}) => customer).values()].filter(bills => bills.some(isDue))
    dealWithEach(
      records,
      payers,
      bills => records.update(settling(shop, bills.filter(isDue).map(attempt), bills)),
      until,
    )
  }
}
