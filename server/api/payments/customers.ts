import {addressOf} from '../../processor/addresses.ts'
import {joinedCustomer} from '../../processor/customers.ts'
import {customerReply, methodReply} from '../../processor/replies.ts'
import {customerOf, recordIn, secondsNow} from '../../processor/store.ts'
import {maybeIDIn} from '../body.ts'
import {type Endpoints, Refusal} from '../contract.ts'
import {asOwner, asPayer} from './rights.ts'

export const customers = {
  'stripe-connected-account-fetch-customer': {
    who: 'signed in',
    run(call) {
      const payer = asPayer(call)
      const uid = maybeIDIn(call, 'userID') ?? call.caller.uid
      if (uid !== call.caller.uid && !payer.isOwner) throw new Refusal('You can only see your own payments.')
      const {createCustomerIfDoesntExist, expandDefaultPaymentMethod} = call.body
      const customer = createCustomerIfDoesntExist
        ? joinedCustomer(call, payer, uid)
        : customerOf(call.records, payer, uid)
      if (!customer) throw new Refusal('This member has no payments here yet.')
      return customerReply(customer, Boolean(expandDefaultPaymentMethod))
    },
  },

  'stripe-connected-account-fetch-customers-default-payment-methods': {
    who: 'signed in',
    run(call) {
      const all = Object.values(asOwner(call).account.customers ?? {})
      const ways = all.flatMap(({id, methods, defaultMethod = ''}) => {
        const method = methods?.[defaultMethod]
        return method ? [[id, methodReply(method)]] : []
      })
      return {success: true, customers: Object.fromEntries(ways)}
    },
  },

  'stripe-connected-account-create-customer-portal-session': {
    who: 'signed in',
    run(call) {
      const payer = asPayer(call)
      const named = maybeIDIn(call, 'stripeCustomerID')
      if (named && !(payer.sees(named) && recordIn(payer.account.customers, named))) {
        throw new Refusal('You can only see your own payments.')
      }
      const {accountID} = payer
      const id = named ?? joinedCustomer(call, payer, call.caller.uid).id
      const manager = id === payer.customer?.id || !named ? undefined : call.caller.uid
      const page = addressOf(call.records, {page: 'portal', accountID, id, manager}, secondsNow(call) + 3600)
      const adding = call.body.flowType === 'payment_method_update' ? '?add' : ''
      return {success: true, customerPortalSessionURL: call.origin + page + adding}
    },
  },
} satisfies Endpoints
