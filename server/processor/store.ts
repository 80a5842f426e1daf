import type {Charge, CollectionMethod, Coupon, PaymentMethod} from '#/core/paymentRecords'
import type {
  BillingMetadata,
  Line,
  NewCoupon,
  Order,
  Price,
  ProcessorCallbacks,
  Product,
  Purchase,
} from '../api/payments/processor.ts'
import type {Json, Records} from '../records.ts'

/*
 * The fake processor's own records. An app's records are stored below its account. They refer to each other by id;
 * `replies.ts` adds the related records for the API.
 */

export type Method = PaymentMethod & {
  id: string
  /** The bank's reason for refusing each payment. Set for the card that is always refused, and by the demo data. */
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

/**
 * The idempotency key of the call that created this record. If the call is repeated, the processor finds the record by
 * its key, and creates no second one.
 */
type WithIdempotencyKey = {key?: string | undefined}

export type StoredInvoice = WithIdempotencyKey & {
  id: string
  number: string
  created: number
  status: 'open' | 'paid' | 'void'
  paid: boolean
  /** An admin has marked the invoice as paid, for example after getting cash or a check. */
  paid_out_of_band?: true
  collection_method: CollectionMethod
  customer: string
  customer_name: string
  customer_email: string
  subscription?: string
  /** Description for the payer. */
  description?: string
  lines: {data: Line[]}
  discounts?: {coupon: Coupon}[]
  subtotal: number
  total: number
  amount_due: number
  amount_paid: number
  due_date?: number
  /** When the payment method is charged again after a refusal. */
  next_payment_attempt?: number
  attempt_count: number
  status_transitions?: {paid_at: number}
  payment_intent?: {status: string; last_payment_error?: {message: string}; latest_charge?: string}
  metadata?: BillingMetadata
}

export type StoredCharge = WithIdempotencyKey & {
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

export type StoredSubscription = WithIdempotencyKey & {
  id: string
  created: number
  status: 'active' | 'trialing' | 'past_due' | 'canceled'
  customer: string
  description?: string
  items: {price: Price; productID: string; quantity: number}[]
  collection_method: CollectionMethod
  days_until_due?: number
  /**
   * The id of the subscription's own payment method: the card from the checkout page. It is removed when the customer
   * chooses another one. Without it, the customer's default is charged.
   */
  method?: string
  /** Bought on the checkout page. */
  isPurchase?: true
  /** When the first invoice is created. Later periods are counted from this time. */
  billing_cycle_anchor: number
  /**
   * The day of the month at `billing_cycle_anchor` in the seller's or buyer's time zone. The date in UTC may be a day
   * earlier or later.
   */
  anchor_day?: number
  current_period_start: number
  current_period_end: number
  trial_end?: number
  cancel_at?: number
  cancel_at_period_end?: boolean
  canceled_at?: number
  /**
   * `ends` is the time at which a coupon for several months expires. It is set when an invoice uses the coupon for the
   * first time.
   */
  discounts?: {coupon: Coupon; ends?: number}[]
  metadata?: BillingMetadata
}

/** A checkout session. It gets an `order` when the buyer pays. */
export type StoredSession = Omit<Purchase, 'order'> & {created: number; order?: StoredOrder}

export type StoredOrder = Omit<Order, 'receipt_url'> & {
  charge?: string
  /**
   * Set until the buyer has seen the confirmation. If a signed-in buyer tries to buy the same again before that, the
   * checkout page shows this order, so that they don't pay twice by mistake.
   */
  isUnseen?: true
}

/** The kinds of records that an account contains. */
export type Collections = {
  customers: StoredCustomer
  invoices: StoredInvoice
  charges: StoredCharge
  subscriptions: StoredSubscription
  products: Product
  coupons: StoredCoupon
  sessions: StoredSession
}

export type StoredAccount = {[Name in keyof Collections]?: Record<string, Collections[Name]>} & {
  appID: string
  charges_enabled: boolean
  payouts_enabled: boolean
  email?: string
  business_profile?: {name: string; support_address?: {city: string; state: string}}
}

/**
 * The context of all functions of the processor. `origin` is the address of the server, for the URLs of pages. `api`
 * contains the functions of the cloud API that the processor calls.
 */
export type ProcessorContext = {records: Records; now: () => Date; origin: string; api: ProcessorCallbacks}

/** The context together with one account, the seller. `account` is a snapshot from the moment when it was read. */
export type AccountContext = ProcessorContext & {accountID: string; account: StoredAccount}

const allAccounts = '/connectedAccounts'
export const accountPath = (accountID: string) => `${allAccounts}/${accountID}`

export function accountContext(context: ProcessorContext, accountID: string): AccountContext | null {
  const account = context.records.get(accountPath(accountID)) as StoredAccount | null
  return account && {...context, accountID, account}
}

export const allAccountContexts = (context: ProcessorContext) =>
  Object.keys(context.records.get(allAccounts) ?? {}).flatMap(accountID => accountContext(context, accountID) ?? [])

/** Updates paths below the account. */
export const updateAccount = ({records, accountID}: AccountContext, changes: Record<string, unknown>) =>
  records.update(
    Object.fromEntries(
      Object.entries(changes).map(([path, value]) => [`${accountPath(accountID)}/${path}`, value as Json]),
    ),
  )

/** Stores a record. Undefined fields are left out. */
export const saveRecord = <Name extends keyof Collections>(
  seller: AccountContext,
  collection: Name,
  record: Collections[Name],
) => updateAccount(seller, {[`${collection}/${record.id}`]: JSON.parse(JSON.stringify(record))})

/** Creates an id like "in_-Oabc…". Ids of the same kind sort by time. */
export const newID = (
  {records}: Pick<ProcessorContext, 'records'>,
  kind: 'acct' | 'cus' | 'pm' | 'in' | 'ch' | 'sub' | 'prod' | 'price' | 'cs' | 'coupon',
) => `${kind}_${records.newKey()}`

/** Finds a record by its id. Ids from requests may be names of inherited properties, such as "constructor". */
export const recordIn = <Stored>(records: Record<string, Stored> | undefined, id: string): Stored | undefined =>
  records && Object.hasOwn(records, id) ? records[id] : undefined

export function customerIn({account}: AccountContext, id: string) {
  const customer = recordIn(account.customers, id)
  if (!customer) throw new Error(`There is no customer ${id}`)
  return customer
}
