import {isDeepStrictEqual} from 'node:util'
import type {Interval} from '#/core/paymentRecords'
import {
  type Account,
  byAge,
  keeping,
  newID,
  type Price,
  recordIn,
  type StoredProduct,
  secondsNow,
} from '../../processor/store.ts'
import {centsFrom} from '../../processor/totals.ts'
import {idIn, mapIn, maybeMapIn, maybeTextIn, mustFit} from '../body.ts'
import {type Asked, type Call, type Endpoints, type Json, type Records, Refusal} from '../contract.ts'
import {wholeNumberIn} from './bills.ts'
import {asMember, asOwner, shopIn} from './rights.ts'

type Wish = Record<string, Json>

const intervals: Interval[] = ['day', 'week', 'month', 'year']
/** The least that buyers can pay who choose the amount themselves, in cents. */
const minimum = 100

/** A price as it is asked for, with the old one for what isn't. Another price is another record: old orders keep theirs. */
function priceFrom(records: Records, asked: Wish, old?: Price): Price {
  const isOwn = Boolean(asked.customerSetsPrice ?? old?.custom_unit_amount)
  const price = {
    ...(isOwn ? {custom_unit_amount: old?.custom_unit_amount ?? {minimum}} : {unit_amount: amountFrom(asked, old)}),
    ...(!isOwn && rhythmFrom(asked, old)),
  }
  const same = {id: old?.id ?? '', ...price}
  return isDeepStrictEqual(same, old) ? same : {...price, id: newID(records, 'price')}
}

const amountFrom = ({price}: Wish, old?: Price) =>
  price == null && old?.unit_amount != null ? old.unit_amount : centsFrom(price)

function rhythmFrom(asked: Wish, old?: Price) {
  const {subscriptionInterval} = asked
  if (subscriptionInterval === undefined) return old?.recurring && {recurring: old.recurring}
  if (subscriptionInterval === null) return null
  const interval = intervals.find(known => known === subscriptionInterval)
  if (!interval) throw new Refusal('A subscription is paid by day, week, month or year.')
  const count = wholeNumberIn({body: asked}, 'subscriptionIntervalCount', 1, 365)
  const before = old?.recurring?.interval === interval ? old.recurring.interval_count : 1
  return {recurring: {interval, interval_count: count ?? before}}
}

/** What isn't asked for stays as it was. */
function productFrom(call: Call<'product'>, old?: StoredProduct): StoredProduct {
  const asked = mapIn(call, 'product')
  mustFit(asked, 100_000)
  const text = (field: string) => maybeTextIn({body: asked}, field)
  const {customQuestions: questions, active, shippable, adjustableQuantity} = asked
  const name = text('name')?.trim() || old?.name
  if (!name) throw new Refusal('A product needs a name.')
  return {
    ...(old ? {id: old.id, created: old.created} : {id: newID(call.records, 'prod'), created: secondsNow(call)}),
    active: active == null ? (old?.active ?? true) : Boolean(active),
    name,
    description: text('description') ?? old?.description,
    shippable: Boolean(shippable ?? old?.shippable),
    default_price: priceFrom(call.records, asked, old?.default_price),
    metadata: {
      customQuestions: Array.isArray(questions) ? JSON.stringify(questions) : old?.metadata?.customQuestions,
      adjustableQuantity:
        adjustableQuantity == null ? old?.metadata?.adjustableQuantity : adjustableQuantity ? 'true' : 'false',
    },
  }
}

export function productIn(call: Asked<'productID'>, {products}: Account) {
  const product = recordIn(products, idIn(call, 'productID'))
  if (!product) throw new Refusal('There is no such product.')
  return product
}

export const products = {
  'stripe-connected-account-fetch-products': {
    who: 'signed in',
    run(call) {
      const data = Object.values(asMember(call).account.products ?? {}).filter(({active}) => active)
      return {data: data.sort(byAge)}
    },
  },
  'stripe-connected-account-fetch-product': {who: 'anybody', run: call => productIn(call, shopIn(call).account)},
  'stripe-connected-account-create-product': {
    who: 'signed in',
    run(call) {
      const {accountID} = asOwner(call)
      call.records.update(keeping(accountID, 'products', productFrom(call)))
      return {success: true}
    },
  },
  'stripe-connected-account-edit-product': {
    who: 'signed in',
    run(call) {
      const {accountID, account} = asOwner(call)
      const old = productIn(call, account)
      const {description = old.description ?? '', priceID = old.default_price.id} = maybeMapIn(call, 'seen') ?? {}
      if (description !== (old.description ?? '') || priceID !== old.default_price.id)
        throw new Refusal('Somebody else has changed this product meanwhile.')
      const product = productFrom(call, old)
      if (!old.active && !product.active) throw new Refusal('This product was deleted meanwhile.')
      call.records.update(keeping(accountID, 'products', product))
      return {success: true}
    },
  },
} satisfies Endpoints
