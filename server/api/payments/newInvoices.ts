import type {CollectionMethod, PaymentMethod} from '#/core/paymentRecords'
import {sumOf} from '../../money.ts'
import {type Json, RefusedError} from '../../records.ts'
import {idIn, isMap, limitTotalSize, textIn} from '../body.ts'
import type {Call, RequestWith} from '../contract.ts'
import {payerPath} from '../partner/connection.ts'
import {mustBeEnabled} from '../privileges.ts'
import {ensureCustomer} from './payers.ts'
import type {BillingMetadata, PaymentAccount, Product} from './processor.ts'
import {checkedCents, childIDIn, wholeNumberIn} from './requests.ts'

// Reads requests for new invoices and subscriptions: the customer, the items and the terms of payment.

/** The id of the customer who gets the invoice or subscription. Creates the customer if necessary. */
export function customerIDToBill(
  call: Call<'userID' | 'wfChildID'>,
  account: PaymentAccount,
  collection_method: CollectionMethod,
) {
  mustBeEnabled(call, 'commerceBillingEnabled', 'Billing isn’t switched on for this app yet.')
  if (!account.charges_enabled) throw new RefusedError('Finish setting up payments first.')
  const uid = idIn(call, 'userID')
  const child = childIDIn(call)
  const payer = child && call.records.get(payerPath(account.appID, child))
  // The child's payer may have changed since the admin selected the child.
  if (payer && payer !== uid) throw new RefusedError('Somebody else pays for this child now. Please choose it again.')
  const {id, invoice_settings} = ensureCustomer(call, account, uid)
  if (collection_method === 'charge_automatically') mustHaveMethod(invoice_settings.default_payment_method)
  return id
}

export function mustHaveMethod(method: PaymentMethod | string | null | undefined) {
  if (!method) throw new RefusedError('This member has no way to pay yet. Send an invoice instead.')
}

/** A requested product with its quantity, and the amount for all pieces in cents. */
function productItemFrom(products: Product[], {priceId, quantity = 1}: {[field: string]: Json}) {
  const product = products.find(({active, default_price}) => active && default_price.id === priceId)
  if (!product) throw new RefusedError('This product isn’t sold at this price any more. Choose it again.')
  const {unit_amount} = product.default_price
  if (unit_amount === undefined) throw new RefusedError(`${product.name} has no fixed price.`)
  if (!Number.isInteger(quantity) || !(Number(quantity) >= 1))
    throw new RefusedError('A quantity is a whole number from 1 up.')
  return {product, quantity: Number(quantity), amount: unit_amount * Number(quantity)}
}

function itemsIn<Field extends string>({body}: RequestWith<Field>, field: NoInfer<Field>) {
  const items: unknown = body[field] ?? []
  if (!Array.isArray(items) || !items.every(isMap)) throw new RefusedError(`${field} has to be a list of items.`)
  return items
}

/** The amount of a custom item in cents. A negative one reduces the invoice. */
const signedCentsFrom = (value: unknown) => (Number(value) < 0 ? -checkedCents(-Number(value)) : checkedCents(value))

/** The lines of a one-time invoice, from both lists of the request. */
export function linesIn(call: RequestWith<'invoiceItems' | 'productItems'>, account: PaymentAccount) {
  const items = [...itemsIn(call, 'invoiceItems'), ...itemsIn(call, 'productItems')]
  if (items.length === 0) throw new RefusedError('Add at least one item.')
  limitTotalSize(items, 50_000)
  const products = account.products.list()
  const lines = items.map(item => {
    if (item.type === 'custom') {
      return {description: textIn({body: item}, 'description'), amount: signedCentsFrom(item.amount)}
    }
    const {product, quantity, amount} = productItemFrom(products, item)
    return {description: `${product.name}${quantity > 1 ? ` (${quantity})` : ''}`, amount}
  })
  if (lines.some(({amount}) => amount < 0) && sumOf(lines) <= 0) {
    throw new RefusedError('An invoice has to come to more than $0.')
  }
  // Refuses sums that are too large for one payment.
  checkedCents(sumOf(lines))
  // The first line is used as the invoice's title, so it must not be a deduction.
  return lines.toSorted((a, b) => Number(a.amount < 0) - Number(b.amount < 0))
}

/** The requested products of a subscription. All of them must have the same interval. */
export function subscriptionItemsIn(call: RequestWith<'subscriptionItems'>, account: PaymentAccount) {
  const products = account.products.list()
  const items = itemsIn(call, 'subscriptionItems').map(item => productItemFrom(products, item))
  const intervals = new Set(items.map(({product}) => JSON.stringify(product.default_price.recurring)))
  // JSON.stringify returns undefined for products without an interval.
  if (intervals.size !== 1 || intervals.has(undefined as never)) {
    throw new RefusedError('A subscription needs products that are paid again and again, all equally often.')
  }
  // Refuses sums that are too large for one payment.
  checkedCents(sumOf(items))
  return items
}

export function collectionMethodIn<Field extends string>(
  call: RequestWith<Field>,
  field: NoInfer<Field>,
): CollectionMethod {
  const method = textIn(call, field)
  if (method === 'charge_automatically' || method === 'send_invoice') return method
  throw new RefusedError('An invoice is sent, or charged automatically.')
}

/** How an invoice or subscription is paid. `toBePaidOutOfBand` means by cash or check. */
export function termsIn(call: RequestWith<'collection_method' | 'days_until_due' | 'toBePaidOutOfBand' | 'wfChildID'>) {
  const collection_method = collectionMethodIn(call, 'collection_method')
  const isSent = collection_method === 'send_invoice'
  const wfChildID = childIDIn(call)
  const metadata: BillingMetadata = {
    ...(wfChildID && {wfChildID}),
    ...(isSent && call.body.toBePaidOutOfBand === true && {toBePaidOutOfBand: 'true'}),
  }
  return {
    collection_method,
    metadata,
    ...(isSent && {days_until_due: wholeNumberIn(call, 'days_until_due', 0, 999) ?? 0}),
  }
}

/**
 * The id of the coupon, which the app sends as `[{coupon: id}]`. An invalid format gives an empty text. No coupon has
 * that id, so the request is refused later.
 */
export function couponIn({body: {discounts}}: RequestWith<'discounts'>) {
  if (discounts == null || (Array.isArray(discounts) && discounts.length === 0)) return undefined
  const [discount] = Array.isArray(discounts) && discounts.length === 1 ? discounts : []
  return isMap(discount) && typeof discount.coupon === 'string' ? discount.coupon : ''
}
