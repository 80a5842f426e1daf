import {childStatus} from '#/core/childStatus'
import {fullName, wfFullName} from '#/core/names'
import type {PaymentMethod} from '#/core/paymentRecords'
import {normalizeForSearch} from '#/core/text'
import type {BillingFilters} from '#/data/commerce'
import {otherPayerName, productNamesOf} from '#/money/purchases'
import type {BillingRow} from './billingRows'

export type Filters = Required<BillingFilters>

export const noFilters: Filters = {
  paymentMethod: 'all',
  classroom: 'all',
  childStatus: 'all',
  overdueOnly: false,
  noPaymentProfile: false,
  billableOnly: false,
}

export const isFiltered = (filters: Filters) => Object.values(filters).some(value => value && value !== 'all')

export const isChildWithPayer = ({child, payer}: BillingRow) => Boolean(child && payer)

// "link" is a wallet, which counts as a card. There is no filter for other types, so they count as "not_set".
const kinds: Record<string, string | undefined> = {card: 'card', link: 'card', us_bank_account: 'bank'}
const methodKind = (method?: PaymentMethod) => kinds[method?.type ?? ''] ?? 'not_set'

/**
 * The texts of a row in which the search looks. A child's subscriptions and open invoices may be billed to others than
 * the child's current payer: `otherPayers` and `otherDebtors` are their names.
 */
function searchTextsOf({child, account, payer, subscriptions, otherDebtors}: BillingRow) {
  const products = subscriptions.flatMap(productNamesOf).join(' ')
  if (account) return [account.name, account.email, products]
  const otherPayers = subscriptions.flatMap(each => otherPayerName(each, payer?.commerce?.stripeCustomerID) ?? [])
  return [wfFullName(child), fullName(payer), payer?.email ?? '', products, ...otherPayers, ...otherDebtors]
}

/** The rows that match the filters and the search, in their original order. */
export function filterRows(rows: BillingRow[], filters: Filters, query: string, now?: number) {
  const {paymentMethod, classroom, overdueOnly, noPaymentProfile, billableOnly} = filters
  const normalizedQuery = query.trim() ? normalizeForSearch(query) : ''
  return rows.filter(
    row =>
      (paymentMethod === 'all' || methodKind(row.paymentMethod) === paymentMethod) &&
      (classroom === 'all' || row.child?.classroom_ids?.some(id => String(id) === classroom)) &&
      (filters.childStatus === 'all' || (row.child && childStatus(row.child, now) === filters.childStatus)) &&
      (!overdueOnly || row.overdue > 0) &&
      (!noPaymentProfile || (row.child && !row.payer)) &&
      (!billableOnly || isChildWithPayer(row)) &&
      (!normalizedQuery || searchTextsOf(row).some(text => normalizeForSearch(text).includes(normalizedQuery))),
  )
}
