import dayjs from 'dayjs'
import type {Invoice} from '#/core/paymentRecords'
import {formatCents} from '#/money/amounts'
import {invoiceState, isPaid} from '#/money/states'
import {palette} from '#/ui/palette'

const {green, orange, blue, gray} = palette

type StatusStyle = {icon: string; color: string; heading: string}

const paidStyle = {icon: 'check-circle', color: green, heading: 'Invoice Paid'}
/** Keys are states of an invoice, or statuses of its payment. The state of the invoice has priority. */
const statusStyles: Record<string, StatusStyle | undefined> = {
  paid: paidStyle,
  paidManually: paidStyle,
  void: {icon: 'close-circle', color: gray, heading: 'Invoice Canceled'},
  requires_confirmation: {icon: 'clock-outline', color: orange, heading: 'Unpaid Invoice'},
  requires_action: {icon: 'alert-circle', color: orange, heading: 'Action Required'},
  processing: {icon: 'autorenew', color: blue, heading: 'Processing Payment'},
}
const dueStyle = {icon: 'clock-outline', color: orange, heading: 'Invoice Due'}

/** Returns a list with the text, or an empty list if there is no date. */
const dateTexts = (label: string, seconds?: number | null) =>
  seconds ? [`${label} ${dayjs.unix(seconds).format('MMM D, YYYY')}`] : []

function paymentTexts(invoice: Invoice) {
  const {status, collection_method, status_transitions, due_date} = invoice
  if (status === 'void') return []
  if (isPaid(invoice)) return dateTexts('Paid on', status_transitions?.paid_at)
  if (collection_method === 'charge_automatically') return ['Payment will be processed automatically']
  return dateTexts('Due on', due_date)
}

/** Texts and colours for the card of an invoice. */
export function invoiceCard(invoice: Invoice) {
  const {payment_intent, number} = invoice
  const isInvoicePaid = isPaid(invoice)
  const paymentStatus = (typeof payment_intent === 'object' && payment_intent?.status) || ''
  return {
    ...(statusStyles[invoiceState(invoice)] ?? statusStyles[paymentStatus] ?? dueStyle),
    isPaid: isInvoicePaid,
    amount: formatCents(isInvoicePaid ? invoice.amount_paid : invoice.amount_due),
    /** The payment is pending, so reloading may show a new status. */
    isPending: paymentStatus === 'processing' || paymentStatus === 'requires_confirmation',
    details: [...paymentTexts(invoice), ...(number ? [`Invoice #${number}`] : [])],
    requiredAction:
      !isInvoicePaid && paymentStatus === 'requires_action'
        ? 'Additional action needed to complete payment'
        : undefined,
  }
}
