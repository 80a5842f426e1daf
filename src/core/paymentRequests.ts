import type {CollectionMethod, CustomQuestion, Interval} from './paymentRecords'

// What the app asks of the payment processor. Amounts are cents unless named dollars, times unix seconds.

// Bills

export type ProductItem = {type: 'product'; priceId: string; quantity: number}
export type InvoiceItem = ProductItem | {type: 'custom'; amount: number; description: string}

export type InvoiceOptions = {
  collection_method?: CollectionMethod
  discounts?: {coupon: string}[]
  days_until_due?: number
  wfChildID?: string | number
  toBePaidOutOfBand?: boolean
}

export type SubscriptionOptions = InvoiceOptions & {
  billing_cycle_anchor_day?: number
  trial_period_days?: number
  metadata?: {desired_start_date: string}
  cancel_at?: number
}

// What an app sells

/** Of a product that is there already, what is missing stays as it was. */
export type ProductRequest = {
  name?: string
  description?: string
  shippable?: boolean
  price?: number
  adjustableQuantity?: boolean
  customerSetsPrice?: boolean
  /** Null ends the subscription for new buyers. */
  subscriptionInterval?: Interval | null
  subscriptionIntervalCount?: number
  customQuestions?: CustomQuestion[]
  /** False archives it. */
  active?: boolean
}

/** What stood there before. A product isn't changed where somebody else has changed one of these meanwhile. */
export type SeenProduct = {description?: string; priceID?: string}

export type CouponRequest = {
  name: string
  type: 'percent' | 'amount'
  /** Percentage points, or dollars. */
  value: number
  duration: 'once' | 'repeating' | 'forever'
  duration_in_months?: number
  currency: string
  expires?: number
  max_redemptions?: number
  metadata?: {description?: string}
}

// Fees. Shares of an amount are fractions: 0.03 is 3 %.

/** Applies to amounts above the threshold. */
export type Surcharge = {enabled?: boolean; percent?: number; thresholdDollarValue?: number}

/** The same while it is typed: a number that isn't there counts as 0. */
export type TypedSurcharge = {[Field in keyof Surcharge]: Surcharge[Field] | null}

export type VantiloFees = {
  /** Above 0 it replaces the fees by kind of payment. */
  overallPercent?: number
  card?: {percent?: number; centsPerTransaction?: number}
  ach?: {percentCombinedWithStripe?: number; maxFeeCentsCombinedWithStripe?: number}
}
