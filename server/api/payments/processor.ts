import type * as App from '#/core/paymentRecords'

/*
 * All that the API and the payment processor know of each other. `server/processor/calls.ts` is one for practice. Whoever
 * connects a real one writes a `Processor` around its library, and hands its events to the `Listener` in `events.ts`.
 *
 * Records are those that the app reads, and most go to it as they are. Amounts are whole cents, times unix seconds. What
 * the processor refuses it throws as a `Refusal`, in words for whoever asked. Of apps and members it knows only what the
 * API notes on its records: `appID`, `userID` and `metadata`.
 */

export type Processor = {
  /** Makes an account for an app and gives its id. It takes payments once its owner has filled in the onboarding page. */
  open(owner: {appID: string; name: string; email: string}): string
  account(id: string): Account | null
}

/** An app's own account. Through it nobody reaches the records of another app. */
export type Account = App.ConnectedAccount & {
  id: string
  appID: string
  /** `visitor`: who sees it, as long as they may. */
  onboardingPage(visitor: string): string
  /** Opens the processor's own parts inside the app. */
  sessionSecret(): string

  customers: Kept<Customer, 'userID'> & {
    create(details: NewCustomer): Customer
    update(id: string, details: NewCustomer): Customer
    /** Where they manage what they pay with, and what they pay again and again. */
    portalPage(id: string, more: {isAdding: boolean; visitor: string}): string
  }

  /** An open invoice has its line of type "achDiscount", and the lower total, only while a bank account would pay it. */
  invoices: Kept<Invoice, 'customer' | 'subscription' | 'status'> & {
    /** With "charge_automatically" it is charged at once, and again on later days when that is refused. */
    create(details: NewInvoice, key?: Key): Invoice
    /** Charges it now. One that is still open afterwards says why, or is being paid. */
    pay(id: string, key?: Key): Invoice
    cancel(id: string): void
    /** It was paid by cash or check. */
    markPaid(id: string): void
  }

  /** They make their later invoices by themselves. */
  subscriptions: Kept<Subscription, 'customer'> & {
    create(details: NewSubscription, key?: Key): Subscription
    /** What isn't named stays, also of `metadata`; null takes something away. */
    update(id: string, changes: SubscriptionChanges): void
    /** It goes on for the time that is paid. */
    cancel(id: string): void
    /** Null when there won't be another one. */
    nextInvoice(id: string): (App.UpcomingInvoice & {period_end: number}) | null
  }

  charges: Kept<Charge, 'customer' | 'status'>

  products: Kept<Product> & {
    create(details: NewProduct): void
    update(id: string, details: NewProduct): void
  }

  coupons: Kept<Coupon> & {
    create(details: NewCoupon): void
    /** Invoices and subscriptions that have it keep it. */
    remove(id: string): void
  }

  /** What people buy on a page of the processor's own. */
  purchases: Kept<Purchase> & {
    /** Gives the page, where today's price holds for a day. Who has paid there and never read so gets the same one again. */
    begin(wish: NewPurchase): string
  }
}

/** Records of one kind. `of`: only those with these values. */
type Kept<Kind, Field extends string = never> = {
  list(of?: {[Name in Field]?: string | undefined}): Kind[]
  find(id: string): Kind | undefined
}

/**
 * Names what the caller means to happen once. When the API dies between a payment and its answer, the app asks again with
 * the same key, and the processor only says once more what came of it.
 */
export type Key = string

/**
 * What the processor asks the API and tells it. The one for practice does so in the step that stores what has happened.
 * Later payments aren't told: the app's pages ask for them, which `history.ts` answers.
 */
export type Listener = {
  /**
   * Completes each new invoice, also of a renewal, with the app's fees and discounts and a description for the payer. The
   * line of type "achDiscount" comes whatever the payer pays with: it counts whenever that is a bank account.
   */
  completing(appID: string, draft: Draft): {fees: Line[]; description: string}
  /**
   * Asked each time before somebody sees a page that the API opened for them: that of the customer who is this user, or the
   * app's own. Where pages close by themselves after minutes, nobody has to ask.
   */
  maySee(appID: string, visitor: string, userID: string | undefined): boolean

  /** There is a new invoice. One that is charged automatically has been tried by then. */
  billed(appID: string, userID: string | undefined, invoice: Invoice): void
  bought(appID: string, purchase: Purchase, order: Order): void
  /** The owner has filled in the onboarding page. */
  accountReady(appID: string): void
}

export type Notes = {wfChildID?: string; toBePaidOutOfBand?: 'true'; desired_start_date?: string}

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
  metadata?: Notes
  payment_intent: {
    /** "processing" while a bank takes its days to pay. */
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
  metadata: Notes
}
type Draft = Pick<NewInvoice, 'lines'> & {
  /** What is left after the coupon. */
  amount: number
  metadata?: Notes | undefined
  /** It is for something that was bought on a page of the processor's own. */
  isPurchase?: true | undefined
}

export type Subscription = Omit<App.Subscription, 'customer' | 'items'> & {
  status: 'active' | 'trialing' | 'past_due' | 'canceled'
  created: number
  customer: Customer
  items: {data: {price: Price & {product: {name: string}}; quantity: number}[]}
  /** Its own way to pay, if that isn't the customer's default. */
  method?: string
  current_period_end: number
  canceled_at?: number
  metadata?: Notes
}
export type NewSubscription = Omit<NewInvoice, 'lines'> & {
  items: {price: string; quantity: number}[]
  /** What the payer reads that it is for. */
  description: string
  trial_period_days?: number | undefined
  /** The day of the month on which it begins for the seller, whose clock may show another one. */
  anchor_day?: number | undefined
  cancel_at?: number | undefined
}
type SubscriptionChanges = {
  collection_method?: App.CollectionMethod
  days_until_due?: number | null
  description?: string
  metadata?: {[Note in keyof Notes]: Notes[Note] | null}
}

export type Charge = App.Charge & {status: 'succeeded' | 'failed'; customer: App.Customer; invoice: Invoice | null}

/** It never changes: a product with another price gets another one, and subscriptions keep theirs. */
export type Price = {
  id: string
  unit_amount?: number
  /** There when the buyer chooses the amount. */
  custom_unit_amount?: {minimum: number}
  recurring?: {interval: App.Interval; interval_count: number}
}
export type Product = {
  id: string
  created?: number
  active: boolean
  name: string
  description?: string
  /** Their addresses. */
  images?: string[] | undefined
  shippable?: boolean
  default_price: Price
  /** Only texts. */
  metadata?: {customQuestions?: string; adjustableQuantity?: 'true' | 'false'}
}
export type NewProduct = Omit<Product, 'id' | 'created' | 'default_price'> & {default_price: Omit<Price, 'id'>}

type Coupon = App.Coupon & {created: number; valid: boolean}
export type NewCoupon = Omit<App.Coupon, 'id'> & {duration: NonNullable<App.Coupon['duration']>}

export type Purchase = {
  id: string
  /** Missing for visitors. */
  userID?: string
  /** Missing for buyers who are no members: they become one by what they type. */
  customer?: string
  /** As it was when the purchase began, with the price that holds for it. */
  product: Product
  metadata: {questionResponses: string}
  /** Missing until it is paid. */
  order?: Order
}
export type NewPurchase = Pick<Purchase, 'userID' | 'customer' | 'metadata'> & {product: string}

export type Order = {
  created: number
  /** Of all pieces together. */
  amount: number
  quantity: number
  customer: string
  customer_details: {name: string; email: string}
  shipping_details?: {
    name: string
    address: {line1: string; line2?: string; city: string; state: string; postal_code: string}
  }
  subscription?: string
  /** Missing for what costs nothing. */
  receipt_url?: string
}
