import {fullName, sortByName, wfFullName} from '#/core/names'
import type {PaymentMethod} from '#/core/paymentRecords'
import type {BillingRow} from './billingRows'
import {monthlyTotal} from './forecast'

export type Column = 'account' | 'paymentProfile' | 'paymentMethod' | 'subscriptions' | 'outstanding' | 'overdue'
export type Direction = 'asc' | 'desc'
type Directions = Record<Column, Direction>

/** The initial direction of each column. Amounts begin with the largest. */
export const firstDirections: Directions = {
  account: 'asc',
  paymentProfile: 'asc',
  paymentMethod: 'asc',
  subscriptions: 'desc',
  outstanding: 'desc',
  overdue: 'desc',
}

/** Sort key: cards by brand, then bank accounts by bank, then no payment method, then other kinds. */
function paymentMethodSortKey(method?: PaymentMethod) {
  if (!method) return 'zzz_not_set'
  if (method.type === 'card') return `a_card_${method.card?.brand || 'unknown_card'}`
  if (method.type === 'link') return 'a_card_link'
  if (method.type === 'us_bank_account') return `b_bank_${method.us_bank_account?.bank_name || 'unknown_bank'}`
  return 'zzz_unknown'
}

/**
 * Returns a function that gives a row's position in the alphabetical order of all rows' texts. Each distinct text
 * is sorted only once, since locale-aware comparison is slow.
 */
function ranksBy(rows: BillingRow[], textOf: (row: BillingRow) => string) {
  const texts = new Set(rows.map(textOf))
  const ranks = new Map(sortByName([...texts], text => text).map((text, index) => [text, index]))
  return (row: BillingRow) => ranks.get(textOf(row)) ?? 0
}

type Order = {
  rankOf: (row: BillingRow) => number
  /** These rows come first in both directions. */
  isFirst?: (row: BillingRow) => boolean
}

const orders: Record<Column, (rows: BillingRow[]) => Order> = {
  account: rows => ({
    isFirst: row => row.type === 'child',
    rankOf: ranksBy(rows, ({child, account}) => (child ? wfFullName(child) : account.name)),
  }),
  paymentProfile: rows => {
    const hasProfile = ({type, payer}: BillingRow) => type === 'child' && Boolean(payer)
    return {
      isFirst: hasProfile,
      rankOf: ranksBy(rows, row => (hasProfile(row) ? fullName(row.payer) : '')),
    }
  },
  paymentMethod: rows => ({rankOf: ranksBy(rows, ({paymentMethod}) => paymentMethodSortKey(paymentMethod))}),
  subscriptions: () => ({rankOf: ({subscriptions}) => monthlyTotal(subscriptions)}),
  outstanding: () => ({rankOf: ({outstanding}) => outstanding}),
  overdue: () => ({rankOf: ({overdue}) => overdue}),
}

export function sortRows(rows: BillingRow[], column: Column, direction: Direction) {
  const {rankOf, isFirst = () => false} = orders[column](rows)
  const sign = direction === 'asc' ? 1 : -1
  return rows
    .map(row => ({row, rank: sign * rankOf(row), group: isFirst(row) ? 0 : 1}))
    .sort((a, b) => a.group - b.group || a.rank - b.rank)
    .map(({row}) => row)
}
