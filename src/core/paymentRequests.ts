import type {CollectionMethod, CustomQuestion, Interval} from './paymentRecords'

// Parts of requests to the API about payments. Amounts are in cents unless a name or comment says dollars. Times are in
// Unix seconds.

// Invoices and subscriptions

export type OrderedProduct = {type: 'product'; priceId: string; quantity: number}
export type InvoiceItem = OrderedProduct | {type: 'custom'; amount: number; description: string}

export type InvoiceOptions = {
  collection_method?: CollectionMethod
  discounts?: {coupon: string}[]
  days_until_due?: number
  wfChildID?: string | number
  /** The payer will pay by cash or check. */
  toBePaidOutOfBand?: boolean
}

export type SubscriptionOptions = InvoiceOptions & {
  billing_cycle_anchor_day?: number
  trial_period_days?: number
  metadata?: {desired_start_date: string}
  cancel_at?: number
}

// What an app sells

/** A new product, or the changes to an existing product. Fields that are missing in the changes keep their values. */
export type ProductRequest = {
  name?: string
  description?: string
  shippable?: boolean
  price?: number
  adjustableQuantity?: boolean
  customerSetsPrice?: boolean
  /** Null: new buyers pay once instead of subscribing. */
  subscriptionInterval?: Interval | null
  subscriptionIntervalCount?: number
  customQuestions?: CustomQuestion[]
  /** False archives the product. */
  active?: boolean
}

/**
 * The stored values that the user saw before changing the product. The server refuses the change if somebody else has
 * changed one of them meanwhile.
 */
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

// Fees. Percentages are stored as fractions: 0.03 is 3 %.

/** A service fee or discount. It applies if the amount is above the threshold, and then to all of it. */
export type FeeOrDiscount = {enabled?: boolean; percent?: number; thresholdDollarValue?: number}

/** A service fee or discount as entered in a form. Empty number fields are null and count as 0. */
export type EnteredFeeOrDiscount = {[Field in keyof FeeOrDiscount]: FeeOrDiscount[Field] | null}

export type VantiloFees = {
  /** If above 0, it replaces the fees for cards and bank transfers (ACH). */
  overallPercent?: number
  card?: {percent?: number; centsPerTransaction?: number}
  /** These fees include what the payment processor itself takes. */
  ach?: {percentCombinedWithStripe?: number; maxFeeCentsCombinedWithStripe?: number}
}
