import {shopIn} from '../processor/store.ts'
import type {Endpoints} from './contract.ts'
import {holds, mustBeMember} from './rights.ts'

// What an app sells through its own account at the payment processor, of which this is a small likeness.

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
}
