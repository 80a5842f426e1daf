import type * as App from '#/core/paymentRecords'

/*
 * The interface between the API and the payment processor. `server/processor/fakeProcessor.ts` implements it with a
 * fake processor. To connect a real one, write a `Processor` around its library, and pass its events to the
 * `ProcessorCallbacks` in `events.ts`.
 *
 * Most records are sent to the app unchanged. Amounts are whole cents, times are Unix seconds. If the processor refuses
 * something, it throws a `RefusedError` with a text for the user.
 *
 * The processor doesn't know apps and members. It only stores what the API gives it: `appID`, `userID` and `metadata`.
 */

export type Processor = {
  /**
   * Creates an account for an app and returns its id. The account takes payments once its owner has completed the
   * onboarding page.
   */
  open(owner: {appID: string; name: string; email: string}): string
  account(id: string): PaymentAccount | null
}

/** The account of one app. It gives no access to the records of other apps. */
export type PaymentAccount = App.ConnectedAccount & {
  id: string
  appID: string
  /**
   * URL of the onboarding page for one user, whom `userSession` identifies. At each request for the page, the processor
   * passes `userSession` to `canOpenPage`.
   */
  onboardingPage(userSession: string): string
  /** Secret for the processor's embedded components. */
  sessionSecret(): string

  customers: Collection<Customer, 'userID'> & {
    create(details: NewCustomer): Customer
    update(id: string, details: NewCustomer): Customer
    /**
     * URL of the page on which customers manage their payment methods and subscriptions. With `isAddingPaymentMethod`,
     * the page begins with the form for a new payment method.
     */
    portalPage(id: string, options: {isAddingPaymentMethod: boolean; userSession: string}): string
  }

  /**
   * Open invoices are returned with the amounts for their current payment method. The line of type "achDiscount" is
   * included only if that is a bank account.
   */
  invoices: Collection<Invoice, 'customer' | 'subscription' | 'status'> & {
    /**
     * With "charge_automatically", the invoice is charged immediately. If that is refused, it is charged again on later
     * days.
     */
    create(details: NewInvoice, key?: IdempotencyKey): Invoice
    /**
     * Charges the invoice now. If the invoice is still open afterwards, either a bank is paying it, or it contains the
     * reason of the refusal.
     */
    pay(id: string, key?: IdempotencyKey): Invoice
    cancel(id: string): void
    /** Records that the invoice was paid by cash or check. */
    markPaid(id: string): void
  }

  /** Subscriptions create their later invoices automatically. */
  subscriptions: Collection<Subscription, 'customer'> & {
    create(details: NewSubscription, key?: IdempotencyKey): Subscription
    /** Missing fields stay unchanged, also those of `metadata`. Null removes a field. */
    update(id: string, changes: SubscriptionChanges): void
    /** Cancels the subscription at the end of the paid period. */
    cancel(id: string): void
    /** Null if there won't be another invoice. */
    nextInvoice(id: string): (App.UpcomingInvoice & {period_end: number}) | null
  }

  charges: Collection<Charge, 'customer' | 'status'>

  products: Collection<Product> & {
    create(details: NewProduct): void
    update(id: string, details: NewProduct): void
  }

  coupons: Collection<Coupon> & {
    create(details: NewCoupon): void
    /** Invoices and subscriptions that already have the coupon keep it. */
    remove(id: string): void
  }

  /** Purchases on the processor's checkout page. */
  purchases: Collection<Purchase> & {
    /**
     * Begins a purchase and returns the URL of its checkout page. The page works for a day, with the current price. If
     * the buyer has just paid for the same product with the same answers, but hasn't seen the confirmation, the URL
     * leads to the confirmation.
     */
    begin(details: NewPurchase): string
  }
}

/** Access to the records of one kind. `filter` selects those with the same values. */
type Collection<Kind, Field extends string = never> = {
  list(filter?: {[Name in Field]?: string | undefined}): Kind[]
  find(id: string): Kind | undefined
}

/**
 * Identifies an operation that must happen only once. If the API crashes between a payment and its reply, the app
 * repeats the request with the same key, and the processor returns the earlier result.
 */
export type IdempotencyKey = string

/**
 * Questions and events from the processor to the API. The fake processor calls these functions in the transaction that
 * stores the event. No event reports that an open invoice was paid later: the app requests the payment history instead.
 */
export type ProcessorCallbacks = {
  /**
   * Called for each new invoice, including renewals. Returns the app's fees and discounts, and a description for the
   * payer. The discounts may include a line of type "achDiscount", whatever the payment method is. The processor
   * removes this line while the payment method isn't a bank account.
   */
  completeInvoice(appID: string, draft: Draft): {fees: Line[]; description: string}
  /**
   * Called at each request for a page that the API has opened for a user. Returns whether this user may still see it.
   * `ownerID` is the user whose customer record the page shows, and undefined for the onboarding page. Processors whose
   * pages expire after some minutes needn't call this.
   */
  canOpenPage(appID: string, userSession: string, ownerID: string | undefined): boolean

  /**
   * Called for each new invoice, after the first attempt of an automatic payment. Not called for a purchase on the
   * checkout page, but for its renewals.
   */
  onInvoice(appID: string, userID: string | undefined, invoice: Invoice): void
  onPurchase(appID: string, purchase: Purchase, order: Order): void
  /** Called when the owner has completed the onboarding page. */
  onAccountReady(appID: string): void
}

export type BillingMetadata = {
  wfChildID?: string
  /** Set if the payer is to pay by cash or check. */
  toBePaidOutOfBand?: 'true'
  /** The chosen start of a weekly subscription that begins later than it was created, as an ISO date. */
  desired_start_date?: string
}

export type Customer = Omit<App.Customer, 'invoice_settings'> & {
  userID?: string
  invoice_settings: {default_payment_method: (App.PaymentMethod & {id: string}) | null}
}
type NewCustomer = {userID: string; name: string; email: string; phone?: string}

export type Line = App.InvoiceLine & {description: string}
export type Invoice = App.Invoice & {
  status: 'open' | 'paid' | 'void'
  customer: App.Customer
  subscription?: string
  lines: {data: Line[]}
  metadata?: BillingMetadata
  payment_intent: {
    /** "processing" while a bank is paying, which takes some days. */
    status?: string
    last_payment_error?: {message: string}
    latest_charge: {id: string; status: string} | null
  } | null
}
export type NewInvoice = {
  customer: string
  lines: {description: string; amount: number}[]
  coupon?: string | undefined
  collection_method: App.CollectionMethod
  days_until_due?: number
  metadata: BillingMetadata
}
type Draft = Pick<NewInvoice, 'lines'> & {
  /** The amount after the coupon, in cents. */
  amount: number
  metadata?: BillingMetadata | undefined
  /** The invoice is for a purchase on the checkout page, or for its renewal. */
  isPurchase?: true | undefined
}

export type Subscription = Omit<App.Subscription, 'customer' | 'items'> & {
  status: 'active' | 'trialing' | 'past_due' | 'canceled'
  created: number
  customer: Customer
  items: {data: {price: Price & {product: {name: string}}; quantity: number}[]}
  /** The subscription's own payment method, if it isn't the customer's default. */
  method?: string
  current_period_end: number
  canceled_at?: number
  metadata?: BillingMetadata
}
export type NewSubscription = Omit<NewInvoice, 'lines'> & {
  items: {price: string; quantity: number}[]
  /** Description for the payer. */
  description: string
  trial_period_days?: number | undefined
  /** The day of the month on which the subscription begins in the seller's time zone. */
  anchor_day?: number | undefined
  cancel_at?: number | undefined
}
type SubscriptionChanges = {
  collection_method?: App.CollectionMethod
  days_until_due?: number | null
  description?: string
  metadata?: {[Name in keyof BillingMetadata]: BillingMetadata[Name] | null}
}

export type Charge = App.Charge & {status: 'succeeded' | 'failed'; customer: App.Customer; invoice: Invoice | null}

/**
 * Prices never change. If a product's price is edited, the product gets a new one, and subscriptions keep the old one.
 */
export type Price = {
  id: string
  unit_amount?: number
  /** Set if the buyer chooses the amount. */
  custom_unit_amount?: {minimum: number}
  recurring?: {interval: App.Interval; interval_count: number}
}
export type Product = {
  id: string
  created?: number
  active: boolean
  name: string
  description?: string
  /** URLs. */
  images?: string[] | undefined
  shippable?: boolean
  default_price: Price
  /** `customQuestions` is the JSON text of a list. */
  metadata?: {customQuestions?: string; adjustableQuantity?: 'true' | 'false'}
}
export type NewProduct = Omit<Product, 'id' | 'created' | 'default_price'> & {default_price: Omit<Price, 'id'>}

type Coupon = App.Coupon & {created: number; valid: boolean}
export type NewCoupon = Omit<App.Coupon, 'id'> & {duration: NonNullable<App.Coupon['duration']>}

export type Purchase = {
  id: string
  /** Missing if the buyer isn't signed in. */
  userID?: string
  /** Missing if the buyer isn't a member. A new customer is created from their input at checkout. */
  customer?: string
  /** A copy of the product from the start of the purchase. Its price applies, even if the seller changes it later. */
  product: Product
  metadata: {questionResponses: string}
  /** Missing until the purchase is paid. */
  order?: Order
}
export type NewPurchase = Pick<Purchase, 'userID' | 'customer' | 'metadata'> & {product: string}

export type Order = {
  created: number
  /** For all items together. */
  amount: number
  quantity: number
  customer: string
  customer_details: {name: string; email: string}
  shipping_details?: {
    name: string
    address: {line1: string; line2?: string; city: string; state: string; postal_code: string}
  }
  subscription?: string
  /** Missing if the order was free. */
  receipt_url?: string
}
