import {byDueDate} from '#/money/entries'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {recordsOfChild} from './childBills'

/** The subscriptions, payments and unpaid invoices for a child at the payment processor, regardless of who pays. */
export function useChildBills(childID: number) {
  const due = useRead(async () => {
    const {invoices} = await Database.stripeConnectedAccountFetchAllInvoices({unpaidOnly: true, wfChildID: childID})
    return recordsOfChild(invoices, childID).sort(byDueDate())
  }, [childID])
  const subscriptions = useRead(async () => {
    const reply = await Database.stripeConnectedAccountFetchSubscriptions({wfChildID: childID})
    return recordsOfChild(reply.subscriptions, childID)
  }, [childID])
  const payments = useRead(async () => {
    const {allCharges} = await Database.stripeConnectedAccountFetchPaymentHistory({wfChildID: childID})
    return recordsOfChild(allCharges, childID)
  }, [childID])
  return {due, subscriptions, payments}
}
