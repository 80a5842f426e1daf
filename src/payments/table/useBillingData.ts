import {useMemo, useState} from 'react'
import {ongoingStatuses} from '#/money/states'
import {isSchoolEnabledAndConnected, listSchoolChildren, schoolClassrooms} from '#/people/connectedSchool'
import {Database} from '#/services/Database'
import {useStableCallback} from '#/ui/useStableCallback'
import {useTimedOut} from '#/ui/useTimedOut'
import {rejectUnlessPaymentsAdmin} from '../rejectUnlessPaymentsAdmin'
import {useReadWithRefetchState} from '../useReadWithRefetchState'
import type {BillingData} from './billingRows'

/** Reads data of the connected school. Undefined if no school is connected. */
const readIfConnected = async <Value>(read: () => Promise<Value>) =>
  (await isSchoolEnabledAndConnected()) ? read() : undefined

const readChildren = () => readIfConnected(listSchoolChildren)
const readClassrooms = () => readIfConnected(schoolClassrooms)
const readMembers = () => rejectUnlessPaymentsAdmin(Database.fetchAllUsers())
/** Who pays for which child. */
const readPayers = () => Database.fetchAllWFChildrenData()
const readPaymentMethods = async () =>
  (await Database.stripeConnectedAccountFetchCustomersDefaultPaymentMethods()).customers
const readSubscriptions = async () =>
  (await rejectUnlessPaymentsAdmin(Database.stripeConnectedAccountFetchSubscriptions({statuses: ongoingStatuses})))
    .subscriptions
const readUnpaidInvoices = async () =>
  (await rejectUnlessPaymentsAdmin(Database.stripeConnectedAccountFetchAllInvoices({unpaidOnly: true}))).invoices
const readPayments = async () =>
  (await rejectUnlessPaymentsAdmin(Database.stripeConnectedAccountFetchPaymentHistory({limitMonthsBack: 1}))).allCharges

/**
 * All data of the table. It is loaded in parallel, and each part is shown as soon as it arrives. None of it is live, so
 * it is loaded again:
 * - all of it (`reloadAll`) after most changes on screens that were opened from the table;
 * - everything except children and classrooms (`refreshMoney`) when the admin returns to the table, if the data is
 *   older than a minute or than the admin's last change.
 */
export function useBillingData() {
  const children = useReadWithRefetchState(readChildren)
  const classrooms = useReadWithRefetchState(readClassrooms)
  const members = useReadWithRefetchState(readMembers)
  const payers = useReadWithRefetchState(readPayers)
  const paymentMethods = useReadWithRefetchState(readPaymentMethods)
  const subscriptions = useReadWithRefetchState(readSubscriptions)
  const unpaidInvoices = useReadWithRefetchState(readUnpaidInvoices)
  const payments = useReadWithRefetchState(readPayments)
  const readings = useMemo(
    () => ({children, classrooms, members, payers, paymentMethods, subscriptions, unpaidInvoices, payments}),
    [children, classrooms, members, payers, paymentMethods, subscriptions, unpaidInvoices, payments],
  )

  const data = useMemo(
    (): BillingData => ({
      children: children.value ?? [],
      members: members.value ?? [],
      payers: payers.value ?? {},
      paymentMethods: paymentMethods.value ?? {},
      subscriptions: subscriptions.value ?? [],
      unpaidInvoices: unpaidInvoices.value ?? [],
      payments: payments.value ?? [],
    }),
    [
      children.value,
      members.value,
      payers.value,
      paymentMethods.value,
      subscriptions.value,
      unpaidInvoices.value,
      payments.value,
    ],
  )

  // The table shows for at least half a second that it is reloading, so that the admin notices it. Setting a new
  // object restarts the timer.
  const [reloadStart, setReloadStart] = useState({})
  const isReloading = !useTimedOut(reloadStart, 500)
  const reloadAll = useStableCallback(() => {
    setReloadStart({})
    for (const {refetch} of Object.values(readings)) void refetch()
  })
  const refreshMoney = () => {
    // Includes the members, since a child's new payer may have just joined.
    for (const {refetchIfStale} of [members, payers, paymentMethods, subscriptions, unpaidInvoices, payments])
      refetchIfStale()
  }
  return {data, readings, isReloading, reloadAll, refreshMoney}
}

export type Readings = ReturnType<typeof useBillingData>['readings']
