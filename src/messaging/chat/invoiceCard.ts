import dayjs from 'dayjs'
import type {Invoice} from '#/core/paymentRecords'
import {exactAmount} from '#/money/amounts'
import {palette} from '#/ui/palette'

const {green, orange, blue, gray} = palette

const states: Record<string, {icon: string; color: string; heading: string}> = {
  paid: {icon: 'check-circle', color: green, heading: 'Invoice Paid'},
  void: {icon: 'close-circle', color: gray, heading: 'Invoice Canceled'},
  requires_confirmation: {icon: 'clock-outline', color: orange, heading: 'Unpaid Invoice'},
  requires_action: {icon: 'alert-circle', color: orange, heading: 'Action Required'},
  processing: {icon: 'autorenew', color: blue, heading: 'Processing Payment'},
}
const due = {icon: 'clock-outline', color: orange, heading: 'Invoice Due'}

const dated = (word: string, seconds?: number | null) =>
  seconds ? [`${word} ${dayjs.unix(seconds).format('MMM D, YYYY')}`] : []

function whenPaid({status, collection_method, status_transitions, due_date}: Invoice) {
  if (status === 'void') return []
  if (status === 'paid') return dated('Paid on', status_transitions?.paid_at)
  if (collection_method === 'charge_automatically') return ['Payment will be processed automatically']
  return dated('Due on', due_date)
}

/** How a bill stands, in the words of its card. */
export function invoiceCard(invoice: Invoice) {
  const {status, payment_intent, number} = invoice
  const isPaid = status === 'paid'
  const progress = (typeof payment_intent === 'object' && payment_intent?.status) || ''
  return {
    ...(states[status === 'paid' || status === 'void' ? status : progress] ?? due),
    isPaid,
    amount: exactAmount(isPaid ? invoice.amount_paid : invoice.amount_due),
    /** The payment is on its way: looking again may tell more. */
    mayChange: progress === 'processing' || progress === 'requires_confirmation',
    details: [...whenPaid(invoice), ...(number ? [`Invoice #${number}`] : [])],
    request: !isPaid && progress === 'requires_action' ? 'Additional action needed to complete payment' : undefined,
  }
}
