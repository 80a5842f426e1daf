/*
 * Reads products from requests, stores them in an app's payment account, and lists them. Each
 * endpoint first gets the account through one of the access functions, which differ for anybody,
 * members and payments admins. Creating and editing share `productFrom`, which builds a complete
 * record: editing passes the old product along, and whatever the request leaves out is taken from
 * there. `priceFrom` does the same for the price. A refusal is thrown before anything is written
 * to the account.
 */
import type {Interval} from '#/core/paymentRecords'
import {type Json, RefusedError} from '../../records.ts'
import {idIn, limitTotalSize, mapIn, maybeMapIn, maybeTextIn} from '../body.ts'
import type {Endpoints, RequestWith} from '../contract.ts'
import {paymentAccountForAnybody, paymentAccountIfMember, paymentAccountIfPaymentsAdmin} from './access.ts'
import type {NewProduct, PaymentAccount, Price, Product} from './processor.ts'
import {checkedCents, oldestFirst, wholeNumberIn} from './requests.ts'

type Fields = Record<string, Json>

const intervals: Interval[] = ['day', 'week', 'month', 'year']
/** The minimum if buyers choose the amount themselves, in cents. */
const minCustomAmount = 100

/** The requested price. Missing fields keep their old value. */
function priceFrom(fields: Fields, old?: Price): NewProduct['default_price'] {
  // An explicit `false` switches back to a fixed price, while null or a missing field keeps the
  // old kind.
  const isCustomAmount = Boolean(fields.customerSetsPrice ?? old?.custom_unit_amount)
  if (isCustomAmount) return {custom_unit_amount: old?.custom_unit_amount ?? {minimum: minCustomAmount}}
  // `recurringFrom` may return null or undefined for a one-time price. Spreading either adds
  // nothing.
  return {unit_amount: amountFrom(fields, old), ...recurringFrom(fields, old)}
}

/**
 * 0 is a valid price, so only null or a missing field falls back to the old amount. Without an old
 * amount, `checkedCents` refuses the request.
 */
const amountFrom = ({price}: Fields, old?: Price) =>
  price == null && old?.unit_amount != null ? old.unit_amount : checkedCents(price)

function recurringFrom(fields: Fields, old?: Price) {
  const {subscriptionInterval} = fields
  // Unlike in the other fields, null has its own meaning here: it turns a subscription into a
  // one-time purchase. Only a missing field keeps the old interval.
  if (subscriptionInterval === undefined) return old?.recurring && {recurring: old.recurring}
  if (subscriptionInterval === null) return null
  const interval = intervals.find(option => option === subscriptionInterval)
  if (!interval) throw new RefusedError('A subscription is paid by day, week, month or year.')
  const count = wholeNumberIn({body: fields}, 'subscriptionIntervalCount', 1, 365)
  // The old count only fits the old interval. If a product is paid every 3 months, sending 'month'
  // without a count keeps the 3, but sending 'week' means every single week.
  const oldCount = old?.recurring?.interval === interval ? old.recurring.interval_count : 1
  return {recurring: {interval, interval_count: count ?? oldCount}}
}

/** The requested product. Missing fields keep their old value. */
function productFrom(call: RequestWith<'product'>, old?: Product): NewProduct {
  const fields = mapIn(call, 'product')
  limitTotalSize(fields, 100_000)
  const text = (field: string) => maybeTextIn({body: fields}, field)
  const {customQuestions: questions, active, shippable, adjustableQuantity} = fields
  // A name of nothing but spaces counts as missing, so an edit can't blank it.
  const name = text('name')?.trim() || old?.name
  if (!name) throw new RefusedError('A product needs a name.')
  return {
    active: active == null ? (old?.active ?? true) : Boolean(active),
    name,
    description: text('description') ?? old?.description,
    images: old?.images,
    shippable: Boolean(shippable ?? old?.shippable),
    default_price: priceFrom(fields, old?.default_price),
    metadata: {
      customQuestions: Array.isArray(questions) ? JSON.stringify(questions) : old?.metadata?.customQuestions,
      adjustableQuantity:
        adjustableQuantity == null ? old?.metadata?.adjustableQuantity : adjustableQuantity ? 'true' : 'false',
    },
  }
}

export function productIn(call: RequestWith<'productID'>, {products}: PaymentAccount) {
  // Inactive products are found too, which editing needs in order to restore them.
  const product = products.find(idIn(call, 'productID'))
  if (!product) throw new RefusedError('There is no such product.')
  return product
}

export const products = {
  'stripe-connected-account-fetch-products'(call) {
    const all = paymentAccountIfMember(call).products.list()
    // `filter` returns a new array, so sorting it doesn't reorder the account's own list.
    return {data: all.filter(({active}) => active).sort(oldestFirst)}
  },
  'stripe-connected-account-fetch-product': {
    who: 'anybody',
    run: call => productIn(call, paymentAccountForAnybody(call)),
  },
  'stripe-connected-account-create-product'(call) {
    paymentAccountIfPaymentsAdmin(call).products.create(productFrom(call))
  },
  'stripe-connected-account-edit-product'(call) {
    const account = paymentAccountIfPaymentsAdmin(call)
    const old = productIn(call, account)
    // `seen` is what the caller's screen showed. If a colleague has changed it meanwhile, the request is refused, so
    // that it doesn't overwrite that change.
    const {description = old.description ?? '', priceID = old.default_price.id} = maybeMapIn(call, 'seen') ?? {}
    if (description !== (old.description ?? '') || priceID !== old.default_price.id)
      throw new RefusedError('Somebody else has changed this product meanwhile.')
    const product = productFrom(call, old)
    // An inactive product counts as deleted. Only an edit with `active: true` gets past this check
    // and restores it.
    if (!old.active && !product.active) throw new RefusedError('This product was deleted meanwhile.')
    account.products.update(old.id, product)
  },
} satisfies Endpoints
