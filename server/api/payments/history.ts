import {sumOf} from '../../money.ts'
import type {Endpoints} from '../contract.ts'
import {billingAccessForMember, paymentAccountIfPaymentsAdmin} from './access.ts'
import type {Charge, Invoice, PaymentAccount} from './processor.ts'
import {childIDIn, customerIDIn, newest, wholeNumberIn} from './requests.ts'

/** Invoices that were paid by cash or check. */
const paidOutOfBand = ({invoices}: PaymentAccount, customer?: string) =>
  invoices.list({customer, status: 'paid'}).filter(({paid_out_of_band}) => paid_out_of_band)

type Entry = Charge | (Invoice & {type: 'paid_out_of_band_invoice'})

const timeOf = (entry: Entry) => (entry.type && entry.status_transitions?.paid_at) || entry.created

const childOf = (entry: Entry) =>
  entry.metadata?.wfChildID ?? (entry.type ? undefined : entry.invoice?.metadata?.wfChildID)

/**
 * The beginning of the month that was `months` months ago, in Unix seconds. The caller's time zone is unknown, so the
 * result is early enough for every time zone:
 * - The months are counted back from the current month in UTC-12, where a month begins 12 hours later than in UTC.
 * - The result is the beginning of the month in UTC+14, where a month begins 14 hours earlier than in UTC.
 */
function monthsBack(now: Date, months: number) {
  const inWest = new Date(now.getTime() - 12 * 3_600_000)
  return Date.UTC(inWest.getUTCFullYear(), inWest.getUTCMonth() - months, 1) / 1000 - 14 * 3600
}

export const history = {
  'stripe-connected-account-fetch-payment-history'(call) {
    const access = billingAccessForMember(call)
    const {account} = access
    const customer = customerIDIn(call, access)
    const child = childIDIn(call)
    const months = wholeNumberIn(call, 'limitMonthsBack', 0, 1200)
    const since = months ? monthsBack(call.now(), months) : 0
    const paidManually = paidOutOfBand(account, customer).map(invoice => ({
      ...invoice,
      type: 'paid_out_of_band_invoice' as const,
    }))
    const entries = [...account.charges.list({customer}), ...paidManually].filter(
      entry => timeOf(entry) >= since && (!child || childOf(entry) === child),
    )
    return {success: true, allCharges: newest(call, entries, timeOf)}
  },

  'stripe-connected-account-fetch-invoice-analytics'(call) {
    const open = paymentAccountIfPaymentsAdmin(call).invoices.list({status: 'open'})
    return {success: true, totalUnpaid: sumOf(open.map(({amount_due: amount}) => ({amount})))}
  },

  'stripe-connected-account-fetch-charges-analytics'(call) {
    const account = paymentAccountIfPaymentsAdmin(call)
    const paidManually = paidOutOfBand(account).map(({total: amount}) => ({amount}))
    return {success: true, totalEarnings: sumOf([...account.charges.list({status: 'succeeded'}), ...paidManually])}
  },
} satisfies Endpoints
