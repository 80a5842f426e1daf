import {fullName} from '#/core/names'
import type {Customer, HistoryEntry, Invoice, PaymentMethod, Subscription} from '#/core/paymentRecords'
import type {ListedMember} from '#/core/records'
import {childToBill} from '#/money/childToBill'
import {childIDOf, customerOf, otherPayerName} from '#/money/purchases'
import {isOverdue} from '#/money/states'
import type {SchoolChild} from '#/people/connectedSchool'

/** Everything that the table shows, as far as it has loaded. */
export type BillingData = {
  children: SchoolChild[]
  /** The payers of children, by the child's id. */
  payers: Record<string, {billingUserID?: string} | undefined>
  members: ListedMember[]
  subscriptions: Subscription[]
  unpaidInvoices: Invoice[]
  /** Payments of this month and last month. */
  payments: HistoryEntry[]
  /** Payment methods by the processor's customer id. */
  paymentMethods: Record<string, PaymentMethod | undefined>
}

type RowBase = {
  /** Stays the same when the data is reloaded. */
  key: string
  /** The member who pays. */
  payer?: ListedMember
  paymentMethod?: PaymentMethod
  subscriptions: Subscription[]
  /** The total of all open invoices, and of those that are overdue, in cents. */
  outstanding: number
  overdue: number
  /** Names of other customers who have to pay some of a child's open invoices. */
  otherDebtors: string[]
  /** Only with `otherDebtors`: whether `payer` has to pay some of the child's open invoices, too. */
  isShared?: boolean
}

type ChildRow = RowBase & {type: 'child'; child: SchoolChild; account?: undefined}
/** A customer with records that belong to no child in the school's list. */
type AccountRow = RowBase & {type: 'account'; account: {name: string; email: string}; child?: undefined}
export type BillingRow = ChildRow | AccountRow

type Records = Pick<BillingData, 'subscriptions' | 'unpaidInvoices'>

const noRecords = (): Records => ({subscriptions: [], unpaidInvoices: []})

export const sumDue = (invoices: Invoice[]) => invoices.reduce((sum, {amount_due}) => sum + (amount_due || 0), 0)

export const sumOverdue = (invoices: Invoice[], now?: number) =>
  sumDue(invoices.filter(invoice => isOverdue(invoice, {now})))

const sumsOf = (invoices: Invoice[], now?: number) => ({
  outstanding: sumDue(invoices),
  overdue: sumOverdue(invoices, now),
})

/** Rows of the children, sorted by id, then rows of customers with records that belong to none of them. */
export function billingRows(data: BillingData, now?: number): BillingRow[] {
  const {ofChildren, ofCustomers} = groupRecords(data)
  const members = new Map(data.members.map(member => [member.uid, member]))
  const customers = new Map(data.members.map(member => [member.commerce?.stripeCustomerID, member]))

  const children = [...data.children]
    .sort((a, b) => a.id - b.id)
    .map((child): ChildRow => {
      const payer = members.get(data.payers[child.id]?.billingUserID ?? '')
      const records = ofChildren.get(String(child.id)) ?? noRecords()
      const others = records.unpaidInvoices.map(invoice => otherPayerName(invoice, payer?.commerce?.stripeCustomerID))
      return {
        type: 'child',
        key: String(child.id),
        child,
        payer,
        paymentMethod: data.paymentMethods[payer?.commerce?.stripeCustomerID ?? ''],
        otherDebtors: [...new Set(others.flatMap(name => name ?? []))],
        // `otherPayerName` returns undefined for the invoices that `payer` has to pay.
        isShared: others.includes(undefined),
        subscriptions: records.subscriptions,
        ...sumsOf(records.unpaidInvoices, now),
      }
    })
  const accounts = [...ofCustomers].map(([id, {customer, subscriptions, unpaidInvoices}]): AccountRow => {
    const payer = customers.get(id)
    return {
      type: 'account',
      key: id,
      account: {
        name: fullName(payer) || customer?.name || 'Unknown Customer',
        email: payer?.email || customer?.email || 'No email',
      },
      payer,
      paymentMethod: data.paymentMethods[id],
      otherDebtors: [],
      subscriptions,
      ...sumsOf(unpaidInvoices, now),
    }
  })
  return [...children, ...accounts]
}

/** Groups all records by child, or by customer if the child isn't in the school's list. */
function groupRecords({children, subscriptions, unpaidInvoices, payments}: BillingData) {
  const ofChildren = new Map(children.map(({id}) => [String(id), noRecords()]))
  const ofCustomers = new Map<string, Records & {customer: Customer | null}>()

  const groupOf = (record: Subscription | HistoryEntry | Invoice) => {
    const ofChild = ofChildren.get(childIDOf(record) ?? '')
    if (ofChild) return ofChild
    const customer = customerOf(record)
    const id = customer?.id ?? (typeof record.customer === 'string' ? record.customer : '')
    const existing = ofCustomers.get(id)
    if (existing || !id) return existing
    const group = {...noRecords(), customer}
    ofCustomers.set(id, group)
    return group
  }
  for (const subscription of subscriptions) groupOf(subscription)?.subscriptions.push(subscription)
  for (const invoice of unpaidInvoices) groupOf(invoice)?.unpaidInvoices.push(invoice)
  // A payment doesn't change the amounts, but its customer gets a row.
  for (const payment of payments) groupOf(payment)
  return {ofChildren, ofCustomers}
}

/** The selected children, as the invoice composer needs them. Those without a payer are left out. */
export const accountsToBill = (rows: BillingRow[], selectedIDs: ReadonlySet<number>) =>
  rows.flatMap(({child, payer, paymentMethod}) =>
    child && payer && selectedIDs.has(child.id) ? childToBill(child, payer.uid, paymentMethod) : [],
  )
