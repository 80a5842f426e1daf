import type {Charge, CollectionMethod, Coupon, PaymentMethod} from '#/core/paymentRecords'
import type {Line, Listener, NewCoupon, Notes, Order, Price, Product, Purchase} from '../api/payments/processor.ts'
import type {Json, Records} from '../records.ts'

/*
 * The processor's own records, all of an app below its account: nobody else reads them. Related records are kept as ids;
 * `replies.ts` makes of them what the API gets.
 */

export type Method = PaymentMethod & {
  id: string
  /** What the bank says each time, when it never pays. */
  refusal?: string
}

export type StoredCustomer = {
  id: string
  created: number
  userID?: string
  name: string
  email: string
  phone?: string
  methods?: Record<string, Method>
  defaultMethod?: string
}

export type StoredCoupon = NewCoupon & {id: string; created: number}

/** What a call has made or charged bears its key, so that the same call does nothing again. */
type Keyed = {key?: string | undefined}

export type StoredInvoice = Keyed & {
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
  /** What its payer reads that it is for. */
  description?: string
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

export type StoredCharge = Keyed & {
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

export type StoredSubscription = Keyed & {
  id: string
  created: number
  status: 'active' | 'trialing' | 'past_due' | 'canceled'
  customer: string
  description?: string
  items: {price: Price; productID: string; quantity: number}[]
  collection_method: CollectionMethod
  days_until_due?: number
  /** Its own way to pay, from the shop. Otherwise it is the customer's default. */
  method?: string
  /** Bought on a page of ours. */
  isPurchase?: true
  /** When the first bill is made; later periods are counted from it. */
  billing_cycle_anchor: number
  anchor_day?: number
  current_period_start: number
  current_period_end: number
  trial_end?: number
  cancel_at?: number
  cancel_at_period_end?: boolean
  canceled_at?: number
  /** `ends`: when a coupon for some months is used up. */
  discounts?: {coupon: Coupon; ends?: number}[]
  metadata?: Notes
}

/** A purchase: on its way until it is paid on its page, from then on an order. */
export type StoredSession = Omit<Purchase, 'order'> & {created: number; order?: StoredOrder}

export type StoredOrder = Omit<Order, 'receipt_url'> & {
  charge?: string
  /** Whoever paid hasn't got to the page that says so: the line may have broken. */
  isUnseen?: true
}

/** What an account has many of. */
export type Families = {
  customers: StoredCustomer
  invoices: StoredInvoice
  charges: StoredCharge
  subscriptions: StoredSubscription
  products: Product
  coupons: StoredCoupon
  sessions: StoredSession
}

export type StoredAccount = {[Name in keyof Families]?: Record<string, Families[Name]>} & {
  appID: string
  charges_enabled: boolean
  payouts_enabled: boolean
  email?: string
  business_profile?: {name: string; support_address?: {city: string; state: string}}
}

/** All that the processor works with. `origin`: where its pages lie. */
export type Books = {records: Records; now: () => Date; origin: string; api: Listener}

/** The books with one account, as that stood when somebody looked. */
export type Seller = Books & {accountID: string; account: StoredAccount}

const allAccounts = '/connectedAccounts'
export const accountPath = (accountID: string) => `${allAccounts}/${accountID}`

export function sellerAt(books: Books, accountID: string): Seller | null {
  const account = books.records.get(accountPath(accountID)) as StoredAccount | null
  return account && {...books, accountID, account}
}

export const allSellers = (books: Books) =>
  Object.keys(books.records.get(allAccounts) ?? {}).flatMap(accountID => sellerAt(books, accountID) ?? [])

/** Changes places below the account. */
export const change = ({records, accountID}: Seller, changes: Record<string, unknown>) =>
  records.update(
    Object.fromEntries(
      Object.entries(changes).map(([place, value]) => [`${accountPath(accountID)}/${place}`, value as Json]),
    ),
  )

/** Stores a record, without the fields that have no value. */
export const keep = <Family extends keyof Families>(seller: Seller, family: Family, record: Families[Family]) =>
  change(seller, {[`${family}/${record.id}`]: JSON.parse(JSON.stringify(record))})

/** "in_-Oabc…": ids sort by time, as the database's own do. */
export const newID = (
  {records}: Pick<Books, 'records'>,
  kind: 'acct' | 'cus' | 'pm' | 'in' | 'ch' | 'sub' | 'prod' | 'price' | 'cs' | 'coupon',
) => `${kind}_${records.newKey()}`

/** The record with an id that somebody names, which may be a word that every object knows, such as "constructor". */
export const recordIn = <Stored>(records: Record<string, Stored> | undefined, id: string): Stored | undefined =>
  records && Object.hasOwn(records, id) ? records[id] : undefined

export function customerIn({account}: Seller, id: string) {
  const customer = recordIn(account.customers, id)
  if (!customer) throw new Error(`There is no customer ${id}`)
  return customer
}
