import type {Child} from './partnerRecords'
import type {CollectionMethod, Coupon, Interval, PaymentMethod} from './paymentRecords'
import type {InvoiceItem, InvoiceOptions, ProductItem as OrderedItem, SubscriptionOptions} from './paymentRequests'

// What the office puts together for accounts, and how far its billing has got.

export type AccountToBill = {userID: string; name: string; defaultPaymentMethod?: PaymentMethod | null} & (
  | {type: 'user'; child?: undefined}
  | {type: 'child'; child: Child}
)

export type CustomItem = {
  type: 'custom'
  /** Dollars, as typed. */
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
  /** Missing for what is paid once. */
  subscriptionInterval: Interval | null
  /** The price is due once in so many intervals; 1 if missing. */
  subscriptionIntervalCount?: number
}

export type ComposerItem = CustomItem | ProductItem

/** What every account is billed, and how. */
export type Draft = {
  items: ComposerItem[]
  coupon: Coupon | null
  collectionMethod: CollectionMethod
  daysUntilDue: number
  toBePaidOutOfBand: boolean
  /** Without a start its subscription begins at once, without an end it goes on until somebody cancels it. */
  start: Date | null
  end: Date | null
}

/** What the server is asked for one account. `about` says to people what for, and how much. */
export type BillRequest = {about: string} & (
  | {kind: 'subscription'; items: OrderedItem[]; options: SubscriptionOptions}
  | {kind: 'invoice'; items: InvoiceItem[]; options: InvoiceOptions}
)

/** With the key of its press, and the versions that were sent before and that nobody answered. */
export type KeyedRequest = BillRequest & {key: string; earlier?: KeyedRequest[]}

/** An account that is still to be billed. */
export type OpenBill = {
  account: AccountToBill
  /** This was made before the rest failed. */
  subscription?: KeyedRequest
  /** These were sent, and nobody knows whether they were carried out. */
  unanswered?: KeyedRequest[]
}

export type BillingRun = {
  draft: Draft
  bills: OpenBill[]
  /** Everybody has got the subscription, and the draft is what was to be billed beside it. */
  isRest?: boolean
}

/** One that was interrupted, with its place on the device, and when it was first sent. */
export type InterruptedRun = BillingRun & {
  place: string
  at: number
  /** The server may not know it any more: whoever was billed would be billed again. */
  isTooOld: boolean
}
