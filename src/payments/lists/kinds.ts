/*
 * Describes the three kinds of records that the billing lists show. Each description bundles the
 * texts, the request and the functions that turn a record into search texts and a row. The list
 * code works from these descriptions alone, so it needs no cases for invoices, subscriptions or
 * payments.
 */
import type {ComponentType} from 'react'
import type {HistoryEntry, Invoice, Subscription} from '#/core/paymentRecords'
import {ongoingStatuses} from '#/money/states'
import {Database} from '#/services/Database'
import {invoiceSearchTexts, paymentSearchTexts, subscriptionSearchTexts} from '../searchRecords'
import {invoiceRow, paymentRow, type Row, subscriptionRow} from './rows'
import {InvoicesSkeleton, RecordsSkeleton} from './skeletons'

/** Texts, data and rows for a list of one kind of record. */
export type RecordKind<Entry> = {
  name: string
  icon: string
  /** Placeholder of the search field. */
  searchPlaceholder: string
  /** Text of the button that loads all records. */
  viewAllText: string
  /** Shown if there are no records. */
  emptyText?: string
  /** Null loads all records. */
  read: (limit: number | null) => Promise<Entry[]>
  /**
   * The return type is borrowed from the invoices' function, so one search can handle the records
   * of each kind.
   */
  searchTextsOf: (entry: Entry) => ReturnType<typeof invoiceSearchTexts>
  rowOf: (entry: Entry) => Row
  /** Shown while the list is loading. */
  Skeleton: ComponentType
}

/**
 * Without `emptyText`, an empty list shows no message, and the button for loading more appears
 * only when the first page is full: with pages of 10, it is missing at 9 invoices and present at
 * 10.
 */
export const unpaidInvoiceKind: RecordKind<Invoice> = {
  name: 'unpaid invoices',
  icon: 'credit-card',
  searchPlaceholder: 'Search unpaid invoices...',
  viewAllText: 'View More Unpaid Invoices',
  read: async limit => (await Database.stripeConnectedAccountFetchAllInvoices({unpaidOnly: true, limit})).invoices,
  searchTextsOf: invoiceSearchTexts,
  rowOf: invoiceRow,
  Skeleton: InvoicesSkeleton,
}

export const ongoingSubscriptionKind: RecordKind<Subscription> = {
  name: 'subscriptions',
  icon: 'autorenew',
  searchPlaceholder: 'Search subscriptions...',
  viewAllText: 'View More Subscriptions',
  emptyText: 'No active subscriptions',
  // The statuses limit the request itself, so other subscriptions don't take up places within
  // `limit`.
  read: async limit =>
    (await Database.stripeConnectedAccountFetchSubscriptions({statuses: ongoingStatuses, limit})).subscriptions,
  searchTextsOf: subscriptionSearchTexts,
  rowOf: subscriptionRow,
  Skeleton: RecordsSkeleton,
}

export const paymentKind: RecordKind<HistoryEntry> = {
  name: 'payment history',
  icon: 'receipt-long',
  searchPlaceholder: 'Search payment history...',
  viewAllText: 'View All Payments',
  emptyText: 'No payment history',
  read: async limit => (await Database.stripeConnectedAccountFetchPaymentHistory({limit})).allCharges,
  searchTextsOf: paymentSearchTexts,
  rowOf: paymentRow,
  Skeleton: RecordsSkeleton,
}
