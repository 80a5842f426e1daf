import type {Charge, CollectionMethod, Coupon, Interval, PaymentMethod} from '#/core/paymentRecords'
import type {Json, Records, World} from '../api/contract.ts'
import type {Changes} from '../api/inbox.ts'
import {memberOf, read} from '../api/rights.ts'

/*
 * The payment processor's own records, all of an app below its account: nobody reads them but the server. Amounts are
 * whole cents, times unix seconds, and related records are kept as ids. `replies.ts` makes of them what the app gets.
 *
 * Functions named like `keeping` or `settling` store nothing: they give changes, of which several go into one update.
 */

export type Method = PaymentMethod & {
  id: string
  /** What the bank says each time, when it never pays. */
  refusal?: string
}

export type Customer = {
  id: string
  created: number
  /** Missing for buyers who are no members of the app. */
  userID?: string
  name: string
  email: string
  phone?: string
  methods?: Record<string, Method>
  defaultMethod?: string
}

/** It never changes: a product with another price gets another one, and subscriptions keep theirs. */
export type Price = {
  id: string
  unit_amount?: number
  /** There when the buyer chooses the amount. */
  custom_unit_amount?: {minimum: number}
  recurring?: {interval: Interval; interval_count: number}
}

export type StoredProduct = {
  id: string
  created?: number
  active: boolean
  name: string
  description?: string
  shippable?: boolean
  default_price: Price
  /** Only texts. */
  metadata?: {customQuestions?: string; adjustableQuantity?: 'true' | 'false'}
}

export type StoredCoupon = Coupon & {created: number; duration: 'once' | 'repeating' | 'forever'}

/** Notes of the app: always texts. */
export type Notes = {wfChildID?: string; toBePaidOutOfBand?: 'true'}

export type Line = {
  description: string
  /** Negative for a discount. */
  amount: number
  metadata?: {type: 'serviceFee' | 'achDiscount' | 'outOfBandDiscount'; percent: string; thresholdDollarValue: string}
}

export type StoredInvoice = {
  id: string
  number: string
  created: number
  status: 'open' | 'paid' | 'void'
  paid: boolean
  paid_out_of_band?: true
  collection_method: CollectionMethod
  customer: string
  customer_name: string
  customer_email: string
  subscription?: string
  lines: {data: Line[]}
  discounts?: {coupon: Coupon}[]
  subtotal: number
  total: number
  amount_due: number
  amount_paid: number
  due_date?: number
  /** When the default way to pay is charged, the first time at once. */
  next_payment_attempt?: number
  attempt_count: number
  status_transitions?: {paid_at: number}
  payment_intent?: {status: string; last_payment_error?: {message: string}; latest_charge?: string}
  metadata?: Notes
}

export type StoredCharge = {
  id: string
  created: number
  amount: number
  status: 'succeeded' | 'failed'
  failure_code?: string
  failure_message?: string
  description?: string
  customer: string
  invoice?: string
  metadata?: Charge['metadata']
  billing_details: {name: string; email: string}
  payment_method_details: Pick<PaymentMethod, 'type' | 'card' | 'us_bank_account'>
}

export type StoredSubscription = {
  id: string
  created: number
  status: 'active' | 'trialing' | 'past_due' | 'canceled'
  customer: string
  items: {price: Price; productID: string; quantity: number}[]
  collection_method: CollectionMethod
  days_until_due?: number
  /** Its own way to pay, from the shop. Otherwise it is the customer's default. */
  method?: string
  /** Bought in the shop: the price stays as it was there, without the fees and discounts of bills. */
  isPurchase?: true
  /** When the first bill is made; later periods are counted from it. */
  billing_cycle_anchor: number
  /** Which day of the month that is for the seller, whose clock may show another one than ours. */
  anchor_day?: number
  current_period_start: number
  current_period_end: number
  trial_end?: number
  cancel_at?: number
  cancel_at_period_end?: boolean
  canceled_at?: number
  /** `ends`: when a coupon for some months is used up. */
  discounts?: {coupon: Coupon; ends?: number}[]
  metadata?: Notes & {desired_start_date?: string}
}

export type Account = {
  appID: string
  charges_enabled: boolean
  payouts_enabled: boolean
  email?: string
  business_profile?: {name: string; support_address?: {city: string; state: string}}
  customers?: Record<string, Customer>
  invoices?: Record<string, StoredInvoice>
  charges?: Record<string, StoredCharge>
  subscriptions?: Record<string, StoredSubscription>
  products?: Record<string, StoredProduct>
  coupons?: Record<string, StoredCoupon>
  sessions?: Record<string, StoredSession>
}

/** A purchase: on its way until it is paid on a page of the processor's own, from then on an order. */
export type StoredSession = {
  id: string
  created: number
  /** Missing for visitors. */
  userID?: string
  /** As it was when the purchase began, with the price that holds for it. */
  product: StoredProduct
  metadata: {questionResponses: string}
  order?: {
    created: number
    /** Whoever paid hasn't got to the page that says so: the line may have broken. */
    isUnseen?: true
    /** Of all pieces together. */
    amount: number
    quantity: number
    customer: string
    customer_details: {name: string; email: string}
    shipping_details?: {
      name: string
      address: {line1: string; line2?: string; city: string; state: string; postal_code: string}
    }
    /** Missing for what costs nothing. */
    charge?: string
    subscription?: string
  }
}

type Families = Required<
  Pick<Account, 'customers' | 'invoices' | 'charges' | 'subscriptions' | 'products' | 'coupons' | 'sessions'>
>

export const accountPath = (accountID: string) => `/connectedAccounts/${accountID}`

export const accountAt = (records: Records, accountID: string) => read<Account>(records, accountPath(accountID))

/** A record as it is stored: fields without a value are left out. */
export const plain = (record: object) => JSON.parse(JSON.stringify(record)) as Json

/** What storing a record changes: several of these go into one update. */
export const keeping = <Family extends keyof Families>(
  accountID: string,
  family: Family,
  record: Families[Family][string],
): Changes => ({[`${accountPath(accountID)}/${family}/${record.id}`]: plain(record)})

/** "in_-Oabc…": ids sort by time, as the database's own do. */
export const newID = (records: Records, kind: 'acct' | 'cus' | 'pm' | 'in' | 'ch' | 'sub' | 'prod' | 'price' | 'cs') =>
  `${kind}_${records.newKey()}`

/** The record with an id that a request names, which may be a word that every object knows, such as "constructor". */
export const recordIn = <Stored>(records: Record<string, Stored> | undefined, id: string): Stored | undefined =>
  records && Object.hasOwn(records, id) ? records[id] : undefined

/** The oldest first. */
export const byAge = (a: {created?: number}, b: {created?: number}) => (a.created ?? 0) - (b.created ?? 0)

/** The processor's records and the time: what it needs to do anything. */
export type Books = Pick<World, 'records' | 'now'>

/** In seconds. */
export const day = 24 * 3600

export const isoOf = (seconds: number) => new Date(seconds * 1000).toISOString()

export const secondsOf = (time: Date) => Math.floor(time.getTime() / 1000)
export const secondsNow = ({now}: Pick<World, 'now'>) => secondsOf(now())

/** An app that takes payments, with its account as it stood when somebody looked. */
export type Shop = {appID: string; accountID: string; account: Account}

export function shopOf(records: Records, appID: string): Shop | null {
  const accountID = read<string>(records, `/apps/${appID}/commerce/config/stripeConnect/accountID`)
  const account = accountID ? accountAt(records, accountID) : null
  return accountID && account ? {appID, accountID, account} : null
}

export function shopAt(records: Records, accountID: string): Shop | null {
  const account = accountAt(records, accountID)
  return account && {appID: account.appID, accountID, account}
}

/** The customer that a member is. Only the server writes which one that is. */
export function customerOf(records: Records, {appID, account: {customers = {}}}: Shop, uid: string): Customer | null {
  const member = memberOf(records, appID, uid)
  if (!member) return null
  // Whoever left and came back finds their bills again.
  const own =
    customers[member.commerce?.stripeCustomerID ?? ''] ?? Object.values(customers).find(({userID}) => userID === uid)
  return own ?? null
}
