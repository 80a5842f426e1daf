import type {ComponentType} from 'react'
import type {HistoryEntry, Invoice, Subscription} from '#/core/paymentRecords'
import {runningStatuses} from '#/money/states'
import {Database} from '#/services/Database'
import {invoiceSearchTexts, paymentSearchTexts, subscriptionSearchTexts} from '../searchRecords'
import {invoiceRow, paymentRow, type Row, subscriptionRow} from './rows'
import {InvoicesSkeleton, RecordsSkeleton} from './skeletons'

/** Texts, data and rows for a list of one kind of record. */
export type Kind<Entry> = {
  name: string
  icon: string
  /** Placeholder of the search field. */
  search: string
  /** Text of the button that loads all records. */
  viewAll: string
  /** Shown if there are no records. */
  empty?: string
  /** Null loads all records. */
  read: (limit: number | null) => Promise<Entry[]>
  wordsOf: (entry: Entry) => ReturnType<typeof invoiceSearchTexts>
  rowOf: (entry: Entry) => Row
  /** Shown while the list is loading. */
  Skeleton: ComponentType
}

export const unpaidInvoices: Kind<Invoice> = {
  name: 'unpaid invoices',
  icon: 'credit-card',
  search: 'Search unpaid invoices...',
  viewAll: 'View More Unpaid Invoices',
  read: async limit => (await Database.stripeConnectedAccountFetchAllInvoices({unpaidOnly: true, limit})).invoices,
  wordsOf: invoiceSearchTexts,
  rowOf: invoiceRow,
  Skeleton: InvoicesSkeleton,
}

export const runningSubscriptions: Kind<Subscription> = {
  name: 'subscriptions',
  icon: 'autorenew',
  search: 'Search subscriptions...',
  viewAll: 'View More Subscriptions',
  empty: 'No active subscriptions',
  read: async limit =>
    (await Database.stripeConnectedAccountFetchSubscriptions({statuses: runningStatuses, limit})).subscriptions,
  wordsOf: subscriptionSearchTexts,
  rowOf: subscriptionRow,
  Skeleton: RecordsSkeleton,
}

export const payments: Kind<HistoryEntry> = {
  name: 'payment history',
  icon: 'receipt-long',
  search: 'Search payment history...',
  viewAll: 'View All Payments',
  empty: 'No payment history',
  read: async limit => (await Database.stripeConnectedAccountFetchPaymentHistory({limit})).allCharges,
  wordsOf: paymentSearchTexts,
  rowOf: paymentRow,
  Skeleton: RecordsSkeleton,
}
