/*
 * Describes three kinds of records for lists: their texts, how they are read, which words a search
 * looks at and how an entry is drawn. Unlike a mere mapping to texts, `draw` returns a finished
 * element, so each kind can choose its own component.
 */
import type {ComponentType, ReactElement} from 'react'
import type {HistoryEntry, Invoice, Subscription} from '#/core/paymentRecords'
import type {ChildrenByID} from '#/money/ChildChip'
import {PaymentItem} from '#/money/PaymentItem'
import {SubscriptionItem} from '#/money/SubscriptionItem'
import {invoiceWords, paymentWords, subscriptionWords} from '#/money/searchRecords'
import {runningStatuses} from '#/money/states'
import {Database} from '#/services/Database'
import {InvoicesSkeleton, RecordsSkeleton} from './skeletons'

/**
 * What an entry needs from its list besides the record itself. `draw` spreads it into the item's
 * props, so these names must match the props of the item components.
 */
type Surroundings = {childrenByID: ChildrenByID; onPress: () => void}

/** What lists of one kind of record have in common. */
export type Kind<Entry> = {
  name: string
  icon: string
  /** In the empty search field. */
  search: string
  /** On the button that reads all of them. */
  viewAll: string
  /** In place of the entries when there are none. */
  empty?: string
  /** Without a limit all of them. */
  read: (limit: number | null) => Promise<Entry[]>
  /**
   * Typed after `invoiceWords`, so the words of each kind have the same shape.
   */
  wordsOf: (entry: Entry) => ReturnType<typeof invoiceWords>
  draw: (entry: Entry, surroundings: Surroundings) => ReactElement
  /** Stands in for all of it while it loads. */
  Skeleton: ComponentType
}

/**
 * The only kind here without `empty`, so it supplies no message for a list without entries.
 */
export const unpaidInvoices: Kind<Invoice> = {
  name: 'unpaid invoices',
  icon: 'credit-card',
  search: 'Search unpaid invoices...',
  viewAll: 'View More Unpaid Invoices',
  read: async limit => (await Database.stripeConnectedAccountFetchAllInvoices({unpaidOnly: true, limit})).invoices,
  wordsOf: invoiceWords,
  draw: (invoice, surroundings) => <PaymentItem item={invoice} {...surroundings} />,
  Skeleton: InvoicesSkeleton,
}

export const runningSubscriptions: Kind<Subscription> = {
  name: 'subscriptions',
  icon: 'autorenew',
  search: 'Search subscriptions...',
  viewAll: 'View More Subscriptions',
  empty: 'No active subscriptions',
  // This request gets `undefined` instead of null for "no limit", while the other two pass null
  // on. A limit of 10 stays 10, and because of `??`, even 0 would be kept.
  read: async limit =>
    (await Database.stripeConnectedAccountFetchSubscriptions({statuses: runningStatuses, limit: limit ?? undefined}))
      .subscriptions,
  wordsOf: subscriptionWords,
  draw: (subscription, surroundings) => <SubscriptionItem subscription={subscription} {...surroundings} />,
  Skeleton: RecordsSkeleton,
}

export const payments: Kind<HistoryEntry> = {
  name: 'payment history',
  icon: 'receipt-long',
  search: 'Search payment history...',
  viewAll: 'View All Payments',
  empty: 'No payment history',
  read: async limit => (await Database.stripeConnectedAccountFetchPaymentHistory({limit})).allCharges,
  wordsOf: paymentWords,
  // Invoices use the same component without `isCharge`, so the flag is what tells it that the
  // entry comes from the payment history.
  draw: (entry, surroundings) => <PaymentItem isCharge item={entry} {...surroundings} />,
  Skeleton: RecordsSkeleton,
}
