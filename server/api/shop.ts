import type {Interval} from '#/core/paymentRecords'
import {idIn, maybeMapIn, mustFit} from './body.ts'
import {type Call, type Endpoints, type Json, type Records, Refusal} from './contract.ts'
import {holds, mustBeMember, read} from './rights.ts'

// What an app sells through its own account at the payment processor, of which this is a small likeness.

export type Product = {
  id: string
  active: boolean
  name: string
  description?: string
  shippable?: boolean
  /** Cents. Who buys it chooses the amount where there is a custom one. */
  default_price: {
    id: string
    unit_amount?: number
    custom_unit_amount?: {minimum: number}
    recurring?: {interval: Interval; interval_count: number}
  }
  /** Only texts. */
  metadata?: {customQuestions?: string; adjustableQuantity?: string}
}

export type ConnectedAccount = {
  charges_enabled: boolean
  payouts_enabled: boolean
  email?: string
  business_profile?: {name: string; support_address?: {city: string; state: string}}
  products?: Record<string, Product>
}

/** A purchase on its way, until it is paid on a page of the processor's own. */
export type CheckoutSession = {
  appID: string
  accountID: string
  productID: string
  userID: string | null
  created: string
  paidAt?: string
  metadata: {questionResponses: string}
}

export const accountAt = (records: Records, accountID: string) =>
  read<ConnectedAccount>(records, `/connectedAccounts/${accountID}`)

function accountOf(call: Call) {
  const appID = idIn(call, 'databaseAppID')
  const accountID = read<string>(call.records, `/apps/${appID}/commerce/config/stripeConnect/accountID`)
  const account = accountID ? accountAt(call.records, accountID) : null
  if (!accountID || !account) throw new Refusal('This app takes no payments yet.')
  return {appID, accountID, account}
}

function productIn(call: Call, {products}: ConnectedAccount) {
  const product = products?.[idIn(call, 'productID')]
  if (!product) throw new Refusal('There is no such product.')
  return product
}

function checkOut(call: Call): Json {
  const {appID, accountID, account} = accountOf(call)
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
      const {appID, accountID, account} = accountOf(call)
      mustBeMember(call, appID)
      const {charges_enabled, payouts_enabled, email = null, business_profile = null} = account
      const mayManage = holds(call.records, appID, call.caller, 'Commerce')
      return {id: accountID, charges_enabled, payouts_enabled, ...(mayManage && {email, business_profile})}
    },
  },
  'stripe-connected-account-fetch-products': {
    who: 'signed in',
    run(call) {
      const {appID, account} = accountOf(call)
      mustBeMember(call, appID)
      return {data: Object.values(account.products ?? {}).filter(({active}) => active)}
    },
  },
  'stripe-connected-account-fetch-product': {who: 'anybody', run: call => productIn(call, accountOf(call).account)},
  'stripe-connected-account-create-checkout-session': {who: 'signed in', run: checkOut},
  'stripe-connected-account-create-checkout-session-unauthenticated': {who: 'anybody', run: checkOut},
}
