import {type Account, type CheckoutSession, shopIn} from '../processor/store.ts'
import {idIn, maybeMapIn, mustFit} from './body.ts'
import {type Call, type Endpoints, type Json, Refusal} from './contract.ts'
import {holds, mustBeMember} from './rights.ts'

// What an app sells through its own account at the payment processor, of which this is a small likeness.

function productIn(call: Call, {products}: Account) {
  const product = products?.[idIn(call, 'productID')]
  if (!product) throw new Refusal('There is no such product.')
  return product
}

function checkOut(call: Call): Json {
  const {appID, accountID, account} = shopIn(call)
  const {id: productID, active} = productIn(call, account)
  if (!active || !account.charges_enabled) throw new Refusal('This can’t be bought at the moment.')
  const answers = maybeMapIn(call, 'questionResponses') ?? {}
  mustFit(answers, 10_000)
  const session: CheckoutSession = {
    appID,
    accountID,
    productID,
    userID: call.caller?.uid ?? null,
    created: call.now().toISOString(),
    metadata: {questionResponses: JSON.stringify(answers)},
  }
  const id = call.records.newKey()
  call.records.update({[`/checkoutSessions/${id}`]: session})
  return {success: true, checkoutSessionURL: `${call.origin}/local/pay/${id}`}
}

export const shop: Endpoints = {
  'stripe-fetch-connected-account': {
    who: 'signed in',
    run(call) {
      const {appID, accountID, account} = shopIn(call)
      mustBeMember(call, appID)
      const {charges_enabled, payouts_enabled, email = null, business_profile = null} = account
      const mayManage = holds(call.records, appID, call.caller, 'Commerce')
      return {id: accountID, charges_enabled, payouts_enabled, ...(mayManage && {email, business_profile})}
    },
  },
  'stripe-connected-account-fetch-products': {
    who: 'signed in',
    run(call) {
      const {appID, account} = shopIn(call)
      mustBeMember(call, appID)
      return {data: Object.values(account.products ?? {}).filter(({active}) => active)}
    },
  },
  'stripe-connected-account-fetch-product': {who: 'anybody', run: call => productIn(call, shopIn(call).account)},
  'stripe-connected-account-create-checkout-session': {who: 'signed in', run: checkOut},
  'stripe-connected-account-create-checkout-session-unauthenticated': {who: 'anybody', run: checkOut},
}
