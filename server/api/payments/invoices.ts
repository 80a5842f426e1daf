import {couponIn, redeeming} from '../../processor/coupons.ts'
import {bill, collect, isBehind, methodOf, paid, settling} from '../../processor/invoices.ts'
import {invoiceReply} from '../../processor/replies.ts'
import {recordIn, type Shop, type StoredInvoice, secondsNow} from '../../processor/store.ts'
import {idIn, maybeIDIn} from '../body.ts'
import {type Asked, type Call, type Endpoints, Refusal} from '../contract.ts'
import {billedIn, childIn, linesIn, newest, payersIn, termsIn} from './bills.ts'
import {asOwner, asPayer, type Payer} from './rights.ts'

function invoiceIn<Field extends string>(
  call: Asked<Field>,
  field: NoInfer<Field>,
  {account, sees}: Pick<Payer, 'account' | 'sees'>,
) {
  const invoice = recordIn(account.invoices, idIn(call, field))
  if (!invoice || !sees(invoice.customer)) throw new Refusal('There is no such bill.')
  return invoice
}

const everybody = () => true

function mustBeOpen({status}: StoredInvoice) {
  if (status === 'paid') throw new Refusal('This bill is paid already.')
  if (status === 'void') throw new Refusal('This bill was canceled.')
}

/** Ends an open bill without a charge. */
function close(call: Call<'invoiceId'>, shop: Shop, end: (invoice: StoredInvoice) => StoredInvoice) {
  const invoice = invoiceIn(call, 'invoiceId', {...shop, sees: everybody})
  mustBeOpen(invoice)
  call.records.update(settling(shop, [{invoice: end(invoice)}]))
  return {success: true}
}

export const invoices = {
  'stripe-connected-account-create-invoice': {
    who: 'signed in',
    run(call) {
      const shop = asOwner(call)
      const lines = linesIn(call, shop.account)
      const terms = termsIn(call)
      const coupon = couponIn(call, shop.account)
      const billed = billedIn(call, shop, terms.collection_method)
      const made = bill(call, shop, {...terms, ...billed, lines, coupon}, redeeming(shop, coupon))
      // The bill is there also when the card was refused: whoever hears of a failure bills again.
      return {success: true, ...(isBehind(made) && {isRefused: true})}
    },
  },

  'stripe-connected-account-fetch-invoices': {
    who: 'signed in',
    run(call) {
      const payer = asPayer(call)
      const isAsked = payersIn(call, payer)
      const {unpaidOnly, paidOnly} = call.body
      const subscriptionID = maybeIDIn(call, 'subscriptionID')
      const child = childIn(call)
      const found = Object.values(payer.account.invoices ?? {}).filter(
        ({customer, status, subscription, metadata}) =>
          isAsked(customer) &&
          (!unpaidOnly || status === 'open') &&
          (!paidOnly || status === 'paid') &&
          (!subscriptionID || subscription === subscriptionID) &&
          (!child || metadata?.wfChildID === child),
      )
      const shown = newest(call, found, ({created}) => created)
      return {success: true, invoices: shown.map(invoice => invoiceReply(call, payer, invoice))}
    },
  },

  'stripe-connected-account-fetch-invoice': {
    who: 'signed in',
    run(call) {
      const payer = asPayer(call)
      return {success: true, invoice: invoiceReply(call, payer, invoiceIn(call, 'invoiceID', payer))}
    },
  },

  'stripe-connected-account-pay-invoice': {
    who: 'signed in',
    run(call) {
      const payer = asPayer(call)
      const {customer, account} = payer
      // Nobody chooses for others when their card is charged.
      const invoice = invoiceIn(call, 'invoiceId', {account, sees: id => id === customer?.id})
      mustBeOpen(invoice)
      if (invoice.metadata?.toBePaidOutOfBand) throw new Refusal('This bill is to be paid by cash or check.')
      if (!customer || !methodOf(account, customer.id, invoice.subscription))
        throw new Refusal('Add a way to pay first.')
      const {charge} = collect(call, payer, customer, invoice)
      return charge?.failure_message ? {success: false, message: charge.failure_message} : {success: true}
    },
  },

  'stripe-connected-account-cancel-invoice': {
    who: 'signed in',
    run: call => close(call, asOwner(call), ({next_payment_attempt, ...invoice}) => ({...invoice, status: 'void'})),
  },

  'stripe-connected-account-mark-invoice-paid': {
    who: 'signed in',
    run: call => close(call, asOwner(call), invoice => ({...paid(invoice, secondsNow(call)), paid_out_of_band: true})),
  },
} satisfies Endpoints
