import dayjs from 'dayjs'
import type {Invoice} from '#/core/paymentRecords'
import {exactAmount} from '#/money/amounts'
import {invoiceState, isPaid} from '#/money/states'
import {palette} from '#/ui/palette'

const {green, orange, blue, gray} = palette

type StatusStyle = {icon: string; color: string; heading: string}

const paid = {icon: 'check-circle', color: green, heading: 'Invoice Paid'}
/** By the state of the invoice, or else by the status of its payment. */
const statusStyles: Record<string, StatusStyle | undefined> = {
  paid,
  byHand: paid,
  void: {icon: 'close-circle', color: gray, heading: 'Invoice Canceled'},
  requires_confirmation: {icon: 'clock-outline', color: orange, heading: 'Unpaid Invoice'},
  requires_action: {icon: 'alert-circle', color: orange, heading: 'Action Required'},
  processing: {icon: 'autorenew', color: blue, heading: 'Processing Payment'},
}
const due = {icon: 'clock-outline', color: orange, heading: 'Invoice Due'}

const dated = (word: string, seconds?: number | null) =>
  seconds ? [`${word} ${dayjs.unix(seconds).format('MMM D, YYYY')}`] : []

function whenPaid(invoice: Invoice) {
  const {status, collection_method, status_transitions, due_date} = invoice
  if (status === 'void') return []
  if (isPaid(invoice)) return dated('Paid on', status_transitions?.paid_at)
  if (collection_method === 'charge_automatically') return ['Payment will be processed automatically']
  return dated('Due on', due_date)
}

/** Texts and colours for the card of an invoice. */
export function invoiceCard(invoice: Invoice) {
  const {payment_intent, number} = invoice
  const wasPaid = isPaid(invoice)
  const progress = (typeof payment_intent === 'object' && payment_intent?.status) || ''
  return {
    ...(statusStyles[invoiceState(invoice)] ?? statusStyles[progress] ?? due),
    isPaid: wasPaid,
    amount: exactAmount(wasPaid ? invoice.amount_paid : invoice.amount_due),
    /** The payment is pending, so reloading may show a new status. */
    mayChange: progress === 'processing' || progress === 'requires_confirmation',
    details: [...whenPaid(invoice), ...(number ? [`Invoice #${number}`] : [])],
    request: !wasPaid && progress === 'requires_action' ? 'Additional action needed to complete payment' : undefined,
  }
}
