import {formatCents} from '../../money.ts'
import {RefusedError} from '../../records.ts'
import {idIn, maybeIDIn} from '../body.ts'
import type {Endpoints, RequestWith} from '../contract.ts'
import type {SignedInCall} from '../privileges.ts'
import {billingAccessForMember, type MemberAccess, paymentAccountIfPaymentsAdmin} from './access.ts'
import {couponIn, customerIDToBill, linesIn, termsIn} from './newInvoices.ts'
import type {Invoice} from './processor.ts'
import {childIDIn, customerIDIn, newest} from './requests.ts'

function invoiceIn<Field extends string>(
  call: RequestWith<Field>,
  field: NoInfer<Field>,
  {account, canSee}: Pick<MemberAccess, 'account' | 'canSee'>,
) {
  const invoice = account.invoices.find(idIn(call, field))
  if (!invoice || !canSee(invoice.customer.id)) throw new RefusedError('There is no such invoice.')
  return invoice
}

/**
 * Refuses an outdated amount. The amount due changes if the payer chooses another payment method, since bank accounts
 * can get a discount. Requests without an amount aren't checked.
 */
function mustBeCurrent({status, amount_due}: Invoice, amount: unknown = amount_due) {
  if (status === 'open' && amount !== amount_due)
    throw new RefusedError(`This invoice comes to ${formatCents(amount_due)} now. Please look at it once more.`)
}

const isProcessing = ({payment_intent}: Invoice) => payment_intent?.status === 'processing'

/**
 * The invoice that a payments admin cancels or marks as paid. Refused while a bank is paying it. Otherwise the seller
 * would get the money twice, or for a canceled invoice.
 */
function invoiceToSettle(call: SignedInCall<'invoiceId'>) {
  const account = paymentAccountIfPaymentsAdmin(call)
  const invoice = invoiceIn(call, 'invoiceId', {account, canSee: () => true})
  if (invoice.status === 'open' && isProcessing(invoice)) {
    throw new RefusedError('A bank is paying this invoice already. That takes some days.')
  }
  return {account, invoice}
}

export const invoices = {
  'stripe-connected-account-create-invoice'(call) {
    const account = paymentAccountIfPaymentsAdmin(call)
    const lines = linesIn(call, account)
    const terms = termsIn(call)
    const customer = customerIDToBill(call, account, terms.collection_method)
    const details = {...terms, customer, lines, coupon: couponIn(call)}
    const {payment_intent} = account.invoices.create(details, call.idempotencyKey)
    // The invoice exists even if the card was refused. If this were reported as a failure, the admin would bill again.
    return {success: true, ...(payment_intent?.last_payment_error && {isRefused: true})}
  },

  'stripe-connected-account-fetch-invoices'(call) {
    const access = billingAccessForMember(call)
    const {unpaidOnly, paidOnly} = call.body
    const status = unpaidOnly ? 'open' : paidOnly ? 'paid' : undefined
    const subscription = maybeIDIn(call, 'subscriptionID')
    const child = childIDIn(call)
    const matches = access.account.invoices
      .list({customer: customerIDIn(call, access), subscription, status})
      .filter(({metadata}) => !child || metadata?.wfChildID === child)
    return {success: true, invoices: newest(call, matches, ({created}) => created)}
  },

  'stripe-connected-account-fetch-invoice': call => ({
    success: true,
    invoice: invoiceIn(call, 'invoiceID', billingAccessForMember(call)),
  }),

  'stripe-connected-account-pay-invoice'(call) {
    const {account, customer} = billingAccessForMember(call)
    // Payments admins see all invoices, but may pay only their own.
    const invoice = invoiceIn(call, 'invoiceId', {account, canSee: id => id === customer?.id})
    if (invoice.status === 'open' && invoice.metadata?.toBePaidOutOfBand)
      throw new RefusedError('This invoice is to be paid by cash or check.')
    mustBeCurrent(invoice, call.body.amount)
    const result = isProcessing(invoice) ? invoice : account.invoices.pay(invoice.id, call.idempotencyKey)
    if (result.paid || isProcessing(result)) return
    return {success: false, message: result.payment_intent?.last_payment_error?.message}
  },

  'stripe-connected-account-cancel-invoice'(call) {
    const {account, invoice} = invoiceToSettle(call)
    account.invoices.cancel(invoice.id)
  },

  'stripe-connected-account-mark-invoice-paid'(call) {
    const {account, invoice} = invoiceToSettle(call)
    mustBeCurrent(invoice, call.body.amount)
    account.invoices.markPaid(invoice.id)
  },
} satisfies Endpoints
