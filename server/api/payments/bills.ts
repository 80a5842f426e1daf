import type {CollectionMethod} from '#/core/paymentRecords'
import {joinedCustomer} from '../../processor/customers.ts'
import {methodOf} from '../../processor/invoices.ts'
import type {Account, Notes, Shop, StoredProduct} from '../../processor/store.ts'
import {centsFrom} from '../../processor/totals.ts'
import {idIn, isMap, mustFit, textIn} from '../body.ts'
import {type Asked, type Call, type Json, Refusal} from '../contract.ts'
import {payerAt} from '../partner/connection.ts'
import {mustBeOn} from '../rights.ts'
import type {Payer} from './rights.ts'

// What requests for bills and for subscriptions have in common.

export function wholeNumberIn<Field extends string>(
  {body}: Asked<Field>,
  field: NoInfer<Field>,
  least: number,
  most: number,
) {
  const value: unknown = body[field]
  if (value == null) return undefined
  if (!Number.isInteger(value) || Number(value) < least || Number(value) > most) {
    throw new Refusal(`${field} is a whole number from ${least} to ${most}.`)
  }
  return Number(value)
}

/** The child of a connected school, whose id is a number or its text. */
export function childIn({body: {wfChildID: id}}: Asked<'wfChildID'>) {
  if (id == null) return undefined
  if (!/^\d{1,15}$/.test(String(id))) throw new Refusal('There is no such child.')
  return String(id)
}

export function collectionMethodIn<Field extends string>(call: Asked<Field>, field: NoInfer<Field>): CollectionMethod {
  const method = textIn(call, field)
  if (method === 'charge_automatically' || method === 'send_invoice') return method
  throw new Refusal('A bill is sent, or charged automatically.')
}

/** How something is to be paid. */
export function termsIn(call: Asked<'collection_method' | 'days_until_due' | 'toBePaidOutOfBand' | 'wfChildID'>) {
  const collection_method = collectionMethodIn(call, 'collection_method')
  const isSent = collection_method === 'send_invoice'
  const wfChildID = childIn(call)
  const metadata: Notes = {
    ...(wfChildID && {wfChildID}),
    ...(isSent && call.body.toBePaidOutOfBand === true && {toBePaidOutOfBand: 'true'}),
  }
  return {
    collection_method,
    metadata,
    ...(isSent && {days_until_due: wholeNumberIn(call, 'days_until_due', 0, 999) ?? 0}),
  }
}

/** Who gets a bill, and what they pay with. */
export function billedIn(
  call: Call<'databaseAppID' | 'userID' | 'wfChildID'>,
  shop: Shop,
  collection_method: CollectionMethod,
) {
  mustBeOn(call, shop.appID, 'commerceBillingEnabled', 'Billing isn’t switched on for this app yet.')
  if (!shop.account.charges_enabled) throw new Refusal('Finish setting up payments first.')
  const uid = idIn(call, 'userID')
  const child = childIn(call)
  const payer = child && call.records.get(payerAt(shop.appID, child))
  // Whoever sends this may have chosen the child before it got another payer.
  if (payer && payer !== uid) throw new Refusal('Somebody else pays for this child now. Please choose it again.')
  const customer = joinedCustomer(call, shop, uid)
  const method = methodOf(shop.account, customer.id)
  if (collection_method === 'charge_automatically') mustHaveMethod(method)
  return {customer, method}
}

export function mustHaveMethod(method: object | undefined) {
  if (!method) throw new Refusal('This member has no way to pay yet. Send an invoice instead.')
}

type Item = {product: StoredProduct; quantity: number}

function ordered({products = {}}: Account, {priceId, quantity = 1}: {[field: string]: Json}): Item {
  const product = Object.values(products).find(({active, default_price}) => active && default_price.id === priceId)
  if (!product) throw new Refusal('This product isn’t sold at this price any more. Choose it again.')
  if (product.default_price.unit_amount === undefined) throw new Refusal(`${product.name} has no fixed price.`)
  if (!Number.isInteger(quantity) || !(Number(quantity) >= 1))
    throw new Refusal('A quantity is a whole number from 1 up.')
  return {product, quantity: Number(quantity)}
}

function itemsIn<Field extends string>({body}: Asked<Field>, field: NoInfer<Field>) {
  const items: unknown = body[field] ?? []
  if (!Array.isArray(items) || !items.every(isMap)) throw new Refusal(`${field} has to be a list of items.`)
  return items
}

const sumOf = (lines: {amount: number}[]) => lines.reduce((sum, {amount}) => sum + amount, 0)

const nameOfItem = ({product, quantity}: Item) => `${product.name}${quantity > 1 ? ` (${quantity})` : ''}`

/** The lines of a bill that is paid once. */
export function linesIn(call: Asked<'invoiceItems' | 'productItems'>, account: Account) {
  const items = [...itemsIn(call, 'invoiceItems'), ...itemsIn(call, 'productItems')]
  if (items.length === 0) throw new Refusal('Add at least one item.')
  mustFit(items, 50_000)
  const lines = items.map(item => {
    if (item.type === 'custom') {
      return {description: textIn({body: item}, 'description'), amount: centsFrom(item.amount)}
    }
    const chosen = ordered(account, item)
    const {unit_amount = 0} = chosen.product.default_price
    return {description: nameOfItem(chosen), amount: unit_amount * chosen.quantity}
  })
  centsFrom(sumOf(lines))
  return lines
}

/** What a subscription consists of: all of it is paid in the same rhythm. */
export function plansIn(call: Asked<'subscriptionItems'>, account: Account) {
  const items = itemsIn(call, 'subscriptionItems').map(item => ordered(account, item))
  const rhythms = new Set(items.map(({product}) => JSON.stringify(product.default_price.recurring)))
  if (rhythms.size !== 1 || rhythms.has(undefined as never)) {
    throw new Refusal('A subscription needs products that are paid again and again, all equally often.')
  }
  const plans = items.map(({product, quantity}) => ({price: product.default_price, productID: product.id, quantity}))
  centsFrom(sumOf(plans.map(({price, quantity}) => ({amount: (price.unit_amount ?? 0) * quantity}))))
  return plans
}

/** Whose bills a list is about: those of the named customer, or all that the caller may see. */
export function payersIn({body}: Asked<'stripeCustomerID'>, payer: Payer) {
  const {stripeCustomerID: named} = body
  if (named == null) return payer.sees
  if (typeof named !== 'string' || !payer.sees(named)) throw new Refusal('You can only see your own payments.')
  return (customerID: string) => customerID === named
}

/** The newest ones, as many as are asked for. */
export function newest<Entry>(call: Asked<'limit'>, entries: Entry[], timeOf: (entry: Entry) => number) {
  const limit = wholeNumberIn(call, 'limit', 0, 1_000_000)
  return entries
    .toReversed()
    .sort((a, b) => timeOf(b) - timeOf(a))
    .slice(0, limit || undefined)
}
