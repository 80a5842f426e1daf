/*
 * Shows one invoice to payments admins, from the customer down to the actions that settle it. The
 * invoice comes with the route and is then kept in state, from which all cards are rendered.
 * `SettleInvoice` can replace it through `onReload`, and gets the route's `onInvoiceUpdated` as
 * well. It is left out once the invoice is paid or void, or while a payment is processing. Without
 * an invoice, only the titled screen remains.
 */
import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {Coupon, Invoice} from '#/core/paymentRecords'
import type {ScreenProps} from '#/core/routes'
import {capitalize} from '#/core/text'
import {formatCents} from '#/money/amounts'
import {dayAndTimeOf, dayOf} from '#/money/dates'
import {PaymentNotice} from '#/money/PaymentNotice'
import {chargingState, isPaid, refusalOf} from '#/money/states'
import {statusLabels} from '#/money/statusLabels'
import {TaggedChild} from '#/people/TaggedChild'
import {useTaggedChild} from '#/people/useTaggedChild'
import {Util} from '#/services/Util'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {useNavigation} from '#/ui/useNavigation'
import {DetailAction} from '../details/DetailAction'
import {DetailCard} from '../details/DetailCard'
import {DetailRow} from '../details/DetailRow'
import {DetailScreen} from '../details/DetailScreen'
import {explainToPaymentsAdmin} from './explanations'
import {InvoiceDiscounts} from './InvoiceDiscounts'
import {InvoiceLines} from './InvoiceLines'
import {SettleInvoice} from './SettleInvoice'

/** An invoice as payments admins see it: its customer, its status, and actions to settle it manually. */
export function CommerceInvoiceDetails({route}: ScreenProps<'commerceInvoiceDetails'>) {
  // The route's invoice is only the initial value. Later changes of the route's parameter don't
  // reach the cards, but `setInvoice` does.
  const [invoice, setInvoice] = useState(route?.params?.invoice)

  return (
    <DetailScreen title="Invoice Details">
      {invoice ? (
        <>
          <BilledCustomer invoice={invoice} />
          <Summary invoice={invoice} />
          <InvoiceDiscounts invoice={invoice} color={purple} mark={renderDuration}>
            <Savings invoice={invoice} />
          </InvoiceDiscounts>
          <InvoiceLines invoice={invoice} explain={explainToPaymentsAdmin} />
          <DetailAction text="View Invoice Online" icon="receipt-long" onPress={open(invoice.hosted_invoice_url)} />
          <DetailAction text="View PDF" icon="picture-as-pdf" onPress={open(invoice.invoice_pdf)} />
          {isPaid(invoice) || invoice.status === 'void' || chargingState(invoice) === 'processing' ? null : (
            <SettleInvoice invoice={invoice} onReload={setInvoice} onInvoiceUpdated={route?.params?.onInvoiceUpdated} />
          )}
        </>
      ) : null}
    </DetailScreen>
  )
}

/**
 * `styles` below reads this while the module loads, so it has to be declared before them.
 */
const purple = '#805AD5'

/**
 * Returns the press handler instead of opening the link at once. Without a URL, the handler does
 * nothing.
 */
const open = (url?: string | null) => () => (url ? Util.openURL(url) : undefined)

function BilledCustomer({invoice}: {invoice: Invoice}) {
  const navigation = useNavigation()
  // The invoice's metadata links it to a child. Invoices without metadata pass undefined.
  const tagged = useTaggedChild(invoice.metadata?.wfChildID)
  const showChild = () => {
    // A press while the child is still loading does nothing. The details screen gets `refetch` as
    // its callback for updates, so that this card can show the changed child.
    if (tagged.child) navigation.push('wfChildDetails', {childID: tagged.child.id, onUpdateChild: tagged.refetch})
  }
  // The child's row is there while loading and stays only if a child is found.
  return (
    <DetailCard title="Customer Information">
      <DetailRow label="Name" value={invoice.customer_name} />
      <DetailRow label="Email" value={invoice.customer_email} />
      {tagged.isLoading || tagged.child ? (
        <View style={styles.child}>
          <TaggedChild tagged={tagged} onPress={showChild} />
        </View>
      ) : null}
    </DetailCard>
  )
}

/**
 * Keyed by the results of `chargingState`. `Summary` looks them up here and in `statusLabels`, so
 * a new state needs an entry in both.
 */
const chargingColors = {retrying: '#FC8181', failed: '#DC2626', processing: statusLabels.processing.color}

function Summary({invoice}: {invoice: Invoice}) {
  const {status, amount_due, metadata, created, due_date, status_transitions, stripeURL} = invoice
  // Without a charging state, the rows about payment attempts are left out. The reason for a
  // refusal appears only while the charge is being retried or has failed, so an earlier refusal
  // isn't shown during processing.
  const charging = chargingState(invoice)
  const refusal = refusalOf(invoice)
  // Sets the color of the status, and whether the payment date is filled in. On an unpaid invoice,
  // "Paid On" gets an empty text even if a date is there.
  const isInvoicePaid = isPaid(invoice)
  return (
    <DetailCard title="Invoice Summary">
      <DetailRow
        label="Status"
        value={capitalize(status ?? '')}
        color={isInvoicePaid ? palette.green : palette.orange}
      />
      {charging ? (
        <DetailRow label="Payment status" value={statusLabels[charging].word} color={chargingColors[charging]} />
      ) : null}
      {charging === 'retrying' ? (
        <DetailRow label="Next retry attempt" value={dayAndTimeOf(invoice.next_payment_attempt)} />
      ) : null}
      {refusal && (charging === 'retrying' || charging === 'failed') ? (
        <PaymentNotice tone={charging === 'failed' ? 'red' : 'amber'} lines={[refusal]} />
      ) : null}
      <DetailRow label={status === 'void' ? 'Amount' : 'Amount Due'} value={formatCents(amount_due)} />
      {metadata?.toBePaidOutOfBand ? <DetailRow label="Payment Method" value="Cash/Check" color="#3182CE" /> : null}
      <DetailRow label="Created" value={dayOf(created)} />
      <DetailRow label="Due Date" value={dayOf(due_date)} />
      <DetailRow label="Paid On" value={isInvoicePaid ? dayOf(status_transitions?.paid_at) : ''} />
      {stripeURL ? <DetailRow label="Stripe Link" value="View in Stripe" url={stripeURL} /> : null}
    </DetailCard>
  )
}

/**
 * Durations that aren't listed are shown as "Forever", and so is a discount without a coupon,
 * which is looked up as an empty string.
 */
const durations: Record<string, string | undefined> = {once: 'One-time', repeating: 'Recurring'}

const renderDuration = (coupon?: Coupon) => (
  <Text style={styles.duration}>{durations[coupon?.duration ?? ''] ?? 'Forever'}</Text>
)

/**
 * The savings are the difference between the invoice's two totals in cents, not a sum over its
 * coupons: 10000 and 9000 give 1000, or $10. As a child of `InvoiceDiscounts`, this row also
 * disappears when the invoice has no discounts.
 */
const Savings = ({invoice: {subtotal, total}}: {invoice: Invoice}) =>
  subtotal === total ? null : (
    <View style={styles.savings}>
      <Text style={styles.savingsLabel}>Total Savings:</Text>
      <Text style={styles.saved}>{formatCents(subtotal - total)}</Text>
    </View>
  )

/**
 * On iOS, a `Text` clips its background to rounded corners only with `overflow: 'hidden'`, which
 * the duration badge needs.
 */
const styles = StyleSheet.create({
  child: {paddingTop: 14, borderTopWidth: 1, borderTopColor: palette.borderLight},
  duration: {
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: 20,
    overflow: 'hidden',
    backgroundColor: '#F3EEFB',
    fontSize: 12,
    fontWeight: '600',
    color: '#6B46C1',
  },
  savings: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    paddingTop: 12,
    borderTopWidth: 1,
    borderTopColor: palette.borderLight,
  },
  savingsLabel: {fontSize: 15, fontWeight: '600', color: palette.cardTitle},
  saved: {fontSize: 15, fontWeight: 'bold', color: purple},
})
