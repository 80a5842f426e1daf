import type {Child} from './partnerRecords'
import type {CollectionMethod, Coupon, Interval, PaymentMethod} from './paymentRecords'
import type {InvoiceItem, InvoiceOptions, OrderedProduct, SubscriptionOptions} from './paymentRequests'

// Billing runs: what an admin bills to several accounts, and the progress of the requests.

/** A member or a child whom an admin bills. `userID` and the payment method are those of the member who pays. */
export type AccountToBill = {userID: string; name: string; defaultPaymentMethod?: PaymentMethod | null} & (
  | {type: 'user'; child?: undefined}
  | {type: 'child'; child: Child}
)

export type CustomItem = {
  type: 'custom'
  /** In dollars, as the admin entered them. */
  amount: string
  description: string
}

export type ProductItem = {
  type: 'product'
  productId: string
  priceId: string
  name: string
  /** Dollars. */
  amount: number
  quantity: number
  image: string | null
  /** Null for one-time payments. */
  subscriptionInterval: Interval | null
  /** The number of intervals between two payments; 1 if missing. */
  subscriptionIntervalCount?: number
}

export type ComposerItem = CustomItem | ProductItem

/** What each account is billed, and how. */
export type InvoiceDraft = {
  items: ComposerItem[]
  coupon: Coupon | null
  collectionMethod: CollectionMethod
  daysUntilDue: number
  /** The payer pays with cash or a check, not through the app. */
  toBePaidOutOfBand: boolean
  /** Null: the subscription begins immediately. */
  start: Date | null
  /** Null: the subscription continues until it is canceled. */
  end: Date | null
}

/** A request to the server for one account. `about` describes its purpose and amount to the user. */
export type BillRequest = {about: string} & (
  | {kind: 'subscription'; items: OrderedProduct[]; options: SubscriptionOptions}
  | {kind: 'invoice'; items: InvoiceItem[]; options: InvoiceOptions}
)

/** A request with its idempotency key. `earlier` are previous versions that were sent and got no response. */
export type KeyedRequest = BillRequest & {key: string; earlier?: KeyedRequest[]}

/** An account whose billing isn't complete. */
export type PendingBill = {
  account: AccountToBill
  /** The subscription that was created before a later request failed. */
  subscription?: KeyedRequest
  /** Requests without a response: they may have been carried out. */
  unanswered?: KeyedRequest[]
}

export type BillingRun = {
  draft: InvoiceDraft
  bills: PendingBill[]
  /** All accounts already have their subscription, so `draft` contains only the one-time items. */
  isRest?: boolean
}

/** An interrupted run, with its storage key on the device and the time of its first request. */
export type InterruptedRun = BillingRun & {
  storageKey: string
  at: number
  /** The server may have forgotten the idempotency keys. Sending the requests again could bill people twice. */
  isTooOld: boolean
}
