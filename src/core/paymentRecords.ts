import type {QuestionBlock} from './blocks'

// The payment processor's records, with the fields that the program reads. Amounts are in cents, times in Unix seconds.
// A related record is complete, or only its id if the server didn't expand it. `stripeURL` opens a record in the
// processor's dashboard.

export type PaymentMethod = {
  /** "card", "us_bank_account" or another kind, such as "link". */
  type?: string
  card?: {brand?: string; funding?: string; last4?: string; exp_month?: number; exp_year?: number}
  us_bank_account?: {bank_name?: string; account_type?: string; last4?: string; routing_number?: string}
  billing_details?: {name?: string | null; address?: {postal_code?: string | null} | null}
}

/** The processor's record of a member who pays. */
export type Customer = {
  id: string
  name?: string | null
  email?: string | null
  phone?: string | null
  address?: {postal_code?: string | null} | null
  invoice_settings?: {default_payment_method?: PaymentMethod | string | null}
  stripeURL?: string
  /** The payer isn't a member of the app any more, so they can't manage their subscriptions there. */
  hasLeft?: boolean
}

/** Metadata that Vantilo adds to the processor's records. All values are strings. */
type BillingMetadata = {
  /** The child at a connected school that a payment is for. */
  wfChildID?: string
  /** Set if the payer is to pay by cash or check. */
  toBePaidOutOfBand?: string
}

export type CollectionMethod = 'charge_automatically' | 'send_invoice'

export type InvoiceLine = {
  description?: string | null
  /** Negative for a discount. */
  amount: number
  metadata?: {
    /**
     * Missing for purchased items. `achDiscount` is for payments from a bank account, `outOfBandDiscount` for cash and
     * checks.
     */
    type?: 'serviceFee' | 'achDiscount' | 'outOfBandDiscount'
    /** A fraction: 0.03 means 3%. */
    percent?: string | number
    /** The fee or discount applies if the amount is above this many dollars, and then to all of it. */
    thresholdDollarValue?: string | number
  } | null
}

type PaymentIntent = {
  status?: string
  last_payment_error?: {message?: string} | null
  latest_charge?:
    | {id?: string; status?: string; failure_code?: string | null; failure_message?: string | null}
    | string
    | null
}

export type Invoice = {
  id: string
  /** Set only in a payment history, where it distinguishes invoices from charges. */
  type?: 'paid_out_of_band_invoice'
  number?: string | null
  status?: string | null
  paid?: boolean
  paid_out_of_band?: boolean
  collection_method?: CollectionMethod
  amount_due: number
  amount_paid: number
  subtotal: number
  total: number
  created: number
  due_date?: number | null
  next_payment_attempt?: number | null
  status_transitions?: {paid_at?: number | null}
  customer?: Customer | string | null
  customer_name?: string | null
  customer_email?: string | null
  description?: string | null
  metadata?: BillingMetadata | null
  discounts?: {coupon?: Coupon}[]
  lines?: {data?: InvoiceLine[]}
  payment_intent?: PaymentIntent | string | null
  hosted_invoice_url?: string | null
  invoice_pdf?: string | null
  stripeURL?: string
}

export type Charge = {
  id: string
  type?: undefined
  amount: number
  created: number
  status?: string
  description?: string | null
  customer?: Customer | string | null
  invoice?: Invoice | string | null
  metadata?: (BillingMetadata & {checkoutSessionID?: string; productName?: string}) | null
  billing_details?: {name?: string | null; email?: string | null}
  payment_method_details?: Pick<PaymentMethod, 'type' | 'card' | 'us_bank_account'> | null
  receipt_url?: string | null
  stripeURL?: string
}

/** Entry of a payment history: a charge, or an invoice that was paid by cash or check. */
export type HistoryEntry = Charge | (Invoice & {type: 'paid_out_of_band_invoice'})

export type Interval = 'day' | 'week' | 'month' | 'year'

export type Price = {
  id: string
  unit_amount?: number | null
  /** Set if the buyer chooses the amount. */
  custom_unit_amount?: object | null
  /** Missing for a one-time price. */
  recurring?: {interval: Interval; interval_count?: number} | null
  product?: {name?: string; description?: string | null; images?: string[]}
}

export type Subscription = {
  id: string
  /** "active", "trialing", "past_due", "canceled", "incomplete_expired", "unpaid" or another state. */
  status?: string
  items?: {data?: {price?: Price; quantity?: number}[]}
  customer?: Customer | string
  collection_method?: CollectionMethod
  created?: number
  trial_end?: number | null
  current_period_end?: number
  cancel_at?: number | null
  cancel_at_period_end?: boolean
  discounts?: unknown[]
  metadata?: (BillingMetadata & {desired_start_date?: string}) | null
  stripeURL?: string
}

/** A subscription with its payments. Times are texts or milliseconds here, as in the orders below. */
export type SubscriptionDetails = {
  subscriptionID?: string
  canceledAt?: string | number | null
  cancelAtPeriodEnd?: boolean
  currentPeriodEnd?: string | number
  /** A settled charge has the status "paid". */
  charges?: {
    id: string
    date: string | number
    amount: number
    status?: string
    receiptUrl?: string
    pdfUrl?: string
  }[]
}

/** Preview of the next invoice. */
export type UpcomingInvoice = Pick<Invoice, 'amount_due' | 'collection_method' | 'due_date' | 'lines'> & {
  period_end?: number
}

export type Coupon = {
  id: string
  name?: string | null
  percent_off?: number | null
  amount_off?: number | null
  duration?: 'once' | 'repeating' | 'forever'
  duration_in_months?: number | null
  redeem_by?: number | null
  max_redemptions?: number | null
  times_redeemed?: number
  valid?: boolean
  metadata?: {description?: string}
  promotion_codes?: {data?: {id: string; code: string}[]}
}

// What an app sells

export type Product = {
  id: string
  /** False if the product is archived. */
  active?: boolean
  name?: string
  description?: string | null
  shippable?: boolean | null
  images?: string[]
  default_price?: Price | null
  metadata?: {
    /** JSON text of a list of `CustomQuestion`. */
    customQuestions?: string
    adjustableQuantity?: 'true' | 'false'
  }
}

/** A question that the buyer answers at checkout. */
export type CustomQuestion = Pick<QuestionBlock, 'question' | 'inputType' | 'isRequired'> & {
  dropdownOptions?: string[] | null
}

export type CheckoutSession = {
  line_items?: {data?: {price?: Price; quantity?: number}[]}
  /** JSON text: answers by question. */
  metadata?: {questionResponses?: string}
  shipping_details?: {
    name?: string
    address?: {line1?: string; line2?: string | null; city?: string; state?: string; postal_code?: string}
  } | null
}

/** A purchase on the checkout page, in the buyer's own list of orders. */
export type OwnOrder = {
  appID?: string
  sessionID?: string
  timestamp?: string | number
  totalPrice?: number
  /** "subscription" if the purchase has started one. */
  mode?: string
  subscriptionID?: string
  customerID?: string
  receiptUrl?: string
  lineItems?: {
    product?: {name?: string; description?: string | null}
    quantity?: number
    amountTotal?: number
    recurring?: Price['recurring']
    /** JSON text: answers by question. */
    questionResponses?: string
  }[]
}

/** A purchase in the seller's list of orders. */
export type ShopOrder = {
  id: string
  timestamp?: string | number
  price?: number
  isSubscription?: boolean
  subscriptionID?: string
  canceledAt?: string | number | null
  customerDetails?: {name?: string; email?: string}
  metadata?: {userID?: string; questionResponses?: string}
  products?: {name?: string; description?: string; quantity?: number; amount?: number}[]
  receiptUrl?: string
}

/** The app's own account at the processor. */
export type ConnectedAccount = {
  charges_enabled: boolean
  payouts_enabled: boolean
  email?: string
  business_profile?: {name?: string; support_address?: {city?: string; state?: string}}
}
