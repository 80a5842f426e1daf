import {chargeReply, manualPaymentReply} from '../../processor/replies.ts'
import {type Account, secondsOf} from '../../processor/store.ts'
import type {Endpoints} from '../contract.ts'
import {childIn, newest, payersIn, wholeNumberIn} from './bills.ts'
import {asOwner, asPayer} from './rights.ts'

const manualPayments = ({invoices = {}}: Account) =>
  Object.values(invoices).filter(({paid_out_of_band}) => paid_out_of_band)

const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0)

/** When the month began that lies so many months back, for sellers in the far east: their days begin first. */
function monthsBack(now: Date, months: number) {
  const first = Date.UTC(now.getUTCFullYear(), now.getUTCMonth() - months, 1)
  return secondsOf(new Date(first)) - 14 * 3600
}

export const history = {
  'stripe-connected-account-fetch-payment-history': {
    who: 'signed in',
    run(call) {
      const payer = asPayer(call)
      const {account} = payer
      const isAsked = payersIn(call, payer)
      const child = childIn(call)
      const months = wholeNumberIn(call, 'limitMonthsBack', 0, 1200)
      const since = months ? monthsBack(call.now(), months) : 0
      const charges = Object.values(account.charges ?? {}).map(charge => ({
        time: charge.created,
        customer: charge.customer,
        child: charge.metadata?.wfChildID ?? account.invoices?.[charge.invoice ?? '']?.metadata?.wfChildID,
        reply: () => chargeReply(call, payer, charge),
      }))
      const byHand = manualPayments(account).map(invoice => ({
        time: invoice.status_transitions?.paid_at ?? invoice.created,
        customer: invoice.customer,
        child: invoice.metadata?.wfChildID,
        reply: () => manualPaymentReply(call, payer, invoice),
      }))
      const found = [...charges, ...byHand].filter(
        entry => entry.time >= since && isAsked(entry.customer) && (!child || entry.child === child),
      )
      return {success: true, allCharges: newest(call, found, ({time}) => time).map(({reply}) => reply())}
    },
  },

  'stripe-connected-account-fetch-invoice-analytics': {
    who: 'signed in',
    run(call) {
      const open = Object.values(asOwner(call).account.invoices ?? {}).filter(({status}) => status === 'open')
      return {success: true, totalUnpaid: sum(open.map(({amount_due}) => amount_due))}
    },
  },

  'stripe-connected-account-fetch-charges-analytics': {
    who: 'signed in',
    run(call) {
      const {account} = asOwner(call)
      const settled = Object.values(account.charges ?? {}).filter(({status}) => status === 'succeeded')
      const totalEarnings = sum([
        ...settled.map(({amount}) => amount),
        ...manualPayments(account).map(({total}) => total),
      ])
      return {success: true, totalEarnings}
    },
  },
} satisfies Endpoints
