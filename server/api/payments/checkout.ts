import {addressOf} from '../../processor/addresses.ts'
import {isPaid, sellersOrder} from '../../processor/orders.ts'
import {type Account, day, keeping, newID, recordIn, type StoredSession, secondsNow} from '../../processor/store.ts'
import {idIn, isMap, maybeMapIn, mustFit} from '../body.ts'
import {type Call, type Endpoints, type Json, Refusal} from '../contract.ts'
import {limit} from '../guessing.ts'
import {holds} from '../rights.ts'
import {productIn} from './products.ts'
import {asMember, asOwner, shopIn} from './rights.ts'

/** Of visitors behind one network address, who may all sit in the same hall. */
const mostPurchases = 1000

/** What somebody picked from a list, and wrote beside it, becomes a text as all other answers are. */
const answerText = (answer: Json): string =>
  [answer]
    .flat()
    .map(item => (isMap(item) ? [item.text, item.inputValue].filter(Boolean).join(': ') : String(item ?? '')))
    .join(', ')

type Wish = Pick<StoredSession, 'userID' | 'product' | 'metadata'>

/** The same purchase, paid today by somebody who never read that it was: they would pay once more. */
const paidUnseen = ({sessions = {}}: Account, {userID, product, metadata}: Wish, now: number) =>
  Object.values(sessions).find(
    session =>
      session.order?.isUnseen &&
      session.userID === userID &&
      session.product.id === product.id &&
      session.metadata.questionResponses === metadata.questionResponses &&
      session.created + day > now,
  )

function checkOut(call: Call<'databaseAppID' | 'productID' | 'questionResponses'>) {
  const {accountID, account} = shopIn(call)
  const product = productIn(call, account)
  if (!product.active || !account.charges_enabled) throw new Refusal('This can’t be bought at the moment.')
  const answers = maybeMapIn(call, 'questionResponses') ?? {}
  mustFit(answers, 10_000)
  if (!call.caller) limit(call, 'purchases', mostPurchases)
  const given = Object.entries(answers).map(([question, answer]) => [question, answerText(answer)])
  const wish: Wish = {
    ...(call.caller && {userID: call.caller.uid}),
    product,
    metadata: {questionResponses: JSON.stringify(Object.fromEntries(given.filter(([, answer]) => answer)))},
  }
  const now = secondsNow(call)
  const known = call.caller && paidUnseen(account, wish, now)
  const session: StoredSession = known ?? {id: newID(call.records, 'cs'), created: now, ...wish}
  if (!known) call.records.update(keeping(accountID, 'sessions', session))
  // The price is that of today, so it can't be kept for next year.
  const page = addressOf(call.records, {page: 'checkout', accountID, id: session.id}, session.created + day)
  return {success: true, checkoutSessionURL: call.origin + page}
}

export const checkout = {
  'stripe-connected-account-create-checkout-session': {who: 'signed in', run: checkOut},
  'stripe-connected-account-create-checkout-session-unauthenticated': {who: 'anybody', run: checkOut},
  /** It holds answers and an address: only for its buyer and the seller. */
  'stripe-connected-account-fetch-checkout-session': {
    who: 'signed in',
    run(call) {
      const {appID, account} = asMember(call)
      const session = recordIn(account.sessions, idIn(call, 'checkoutSessionID'))
      const mayRead = session?.userID === call.caller.uid || holds(call.records, appID, call.caller, 'Commerce')
      if (!session || !mayRead) throw new Refusal('There is no such purchase.')
      const {product, metadata, order} = session
      const {name, description = null, default_price: price} = product
      const quantity = order?.quantity ?? 1
      const unit_amount = order ? order.amount / quantity : (price.unit_amount ?? null)
      return {
        success: true,
        session: {
          id: session.id,
          line_items: {data: [{price: {...price, unit_amount, product: {name, description}}, quantity}]},
          metadata,
          shipping_details: order?.shipping_details ?? null,
        },
      }
    },
  },
  'stripe-connected-account-fetch-orders': {
    who: 'signed in',
    run(call) {
      const {accountID, account} = asOwner(call)
      const paid = Object.values(account.sessions ?? {})
        .filter(isPaid)
        .reverse()
      return paid
        .sort((a, b) => b.order.created - a.order.created)
        .map(session => sellersOrder({...call, accountID}, account, session))
    },
  },
} satisfies Endpoints
