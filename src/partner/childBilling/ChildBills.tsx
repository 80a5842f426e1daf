import {iconIDs} from '#/core/icons'
import type {Child} from '#/core/partnerRecords'
import type {HistoryEntry, Invoice, Subscription} from '#/core/paymentRecords'
import type {ListedMember} from '#/core/records'
import type {EntryTexts} from '#/money/EntryRow'
import {invoiceEntryTexts, paymentEntryTexts, subscriptionEntryTexts} from '#/money/entries'
import {openPayment} from '#/money/openPayment'
import {priceOf} from '#/money/purchases'
import {Analytics} from '#/services/Analytics'
import {useNavigation} from '#/ui/useNavigation'
import {useOnRefocus} from '#/ui/useOnRefocus'
import {BillChild} from './BillChild'
import {BillList} from './BillList'
import {amountUnlessFailed, withOtherPayer} from './childBills'
import {useChildBills} from './useChildBills'

type Props = {
  child: Child
  /** The child's payer. Null if there is none, undefined while this is unknown. */
  payer?: ListedMember | null
  canBill: boolean
  onUpdate?: () => void
}

/** Open invoices, subscriptions and past payments for a child, with a button to bill more. */
export function ChildBills({child, payer, canBill, onUpdate}: Props) {
  const navigation = useNavigation()
  const childID = child.id
  const {due, subscriptions, payments} = useChildBills(childID)
  const log = (event: string, details: Record<string, unknown>) =>
    Analytics.logEvent(`touch_wfChildDetails_${event}`, details)
  /** Called after a bill was created, paid or canceled. That can change all three lists, and the previous screen. */
  const reload = () => {
    onUpdate?.()
    void Promise.all([due.refetch(), payments.refetch(), subscriptions.refetch()])
  }
  // Families may pay while an admin has this screen open.
  useOnRefocus(
    () => void Promise.all([due.refetchSilently(), payments.refetchSilently(), subscriptions.refetchSilently()]),
  )
  /** Adds the name of the billed customer to the texts of a row, unless that is the child's current payer. */
  const withOtherPayerName =
    <Kind extends Invoice | Subscription>(textsOf: (record: Kind) => EntryTexts) =>
    (record: Kind) =>
      payer === undefined ? textsOf(record) : withOtherPayer(textsOf(record), record, payer?.commerce?.stripeCustomerID)

  // Without a payer, the lists are only shown if there are bills, such as a former payer's subscription, or if loading
  // them failed.
  const hasNone = [due, subscriptions, payments].every(({isLoading, value}) => isLoading || value?.length === 0)
  if (!payer && hasNone) return null

  return (
    <>
      {payer && canBill ? <BillChild child={child} payer={payer} onBilled={reload} /> : null}
      <BillList<Invoice>
        icon={iconIDs['file-document-outline']}
        title="Invoices Due"
        noun="invoice"
        loadingText="Loading invoices..."
        emptyText="No invoices due"
        entries={due}
        centsOf={invoice => invoice.amount_due}
        textsOf={withOtherPayerName(invoiceEntryTexts)}
        onToggle={(expanding, invoiceCount) => log('expandInvoices', {expanding, invoiceCount})}
        onPress={invoice => {
          log('invoicePress', {invoiceId: invoice.id, childID})
          navigation.push('commerceInvoiceDetails', {invoice, onInvoiceUpdated: reload})
        }}
      />
      <BillList<Subscription>
        icon={iconIDs.autorenew}
        title="Subscriptions"
        noun="subscription"
        loadingText="Loading subscriptions..."
        emptyText="No active subscriptions"
        entries={subscriptions}
        centsOf={priceOf}
        textsOf={withOtherPayerName(subscriptionEntryTexts)}
        onToggle={(expanding, subscriptionCount) => log('expandSubscriptions', {expanding, subscriptionCount})}
        onPress={subscription => {
          log('subscriptionPress', {subscriptionId: subscription.id, childID})
          navigation.push('commerceSubscriptionDetails', {subscription, onSubscriptionUpdated: reload})
        }}
      />
      <BillList<HistoryEntry>
        icon={iconIDs.history}
        title="Payment History"
        noun="payment"
        loadingText="Loading payment history..."
        emptyText="No payment history"
        entries={payments}
        centsOf={amountUnlessFailed}
        textsOf={entry => paymentEntryTexts(entry)}
        onToggle={(expanding, paymentCount) => log('expandPayments', {expanding, paymentCount})}
        onPress={entry => {
          log('paymentPress', {paymentId: entry.id, paymentType: entry.type, childID})
          openPayment(entry, navigation, reload)
        }}
      />
    </>
  )
}
