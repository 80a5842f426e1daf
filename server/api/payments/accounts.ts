import {randomBytes} from 'node:crypto'
import type {VantiloFees} from '#/core/paymentRequests'
import type {CommerceConfig} from '#/data/commerce'
import {addressOf} from '../../processor/addresses.ts'
import {type Account, accountPath, newID, secondsNow, shopOf} from '../../processor/store.ts'
import {centsFrom} from '../../processor/totals.ts'
import {idIn, isMap, mapIn} from '../body.ts'
import {type Endpoints, type Json, Refusal} from '../contract.ts'
import {holds, mustBeOn, mustBeStaff, mustHold, namesOf, read} from '../rights.ts'
import {asMember, asOwner} from './rights.ts'

/** Missing fees stay missing: an overall share of 0 means something else than none. */
function fee(value: unknown, isFine = (_: number) => true) {
  if (value == null) return null
  if (typeof value !== 'number' || !(value >= 0 && Number.isFinite(value) && isFine(value))) {
    throw new Refusal('A fee is a number from 0 up, and a share is less than the whole.')
  }
  return value
}
const share = (value: unknown) => fee(value, part => part < 1)

/** What an app adds to its bills, or takes off. A missing one stays as it was. */
function surcharge(appID: string, name: 'serviceFee' | 'achDiscount', asked: unknown): Record<string, Json> {
  if (!isMap(asked) || Object.keys(asked).length === 0) return {}
  const {enabled, percent, thresholdDollarValue} = asked
  const settings = {enabled: enabled === true, percent: share(percent), thresholdDollarValue: fee(thresholdDollarValue)}
  return {[`/apps/${appID}/commerce/config/${name}`]: settings}
}

const percentPoints = (part = 0) => Number((part * 100).toFixed(1))

/** What a payment of so many cents costs the seller: what the settings screen says about it. */
function costs(amount: number, {overallPercent, card, ach}: VantiloFees = {}) {
  const overall = percentPoints(overallPercent)
  const part = (points: number, fixed = 0) => Math.round((amount * points) / 100 + fixed)
  if (overall > 0) {
    const bank = Math.min((amount * 0.8) / 100, 500)
    return {card: part(2.9 + overall, 30), ach: part(overall, bank)}
  }
  const bankShare = Math.max(ach?.percentCombinedWithStripe ?? 0, 0.008)
  const most = Math.max(ach?.maxFeeCentsCombinedWithStripe ?? 0, 500)
  return {
    card: part(2.9 + percentPoints(card?.percent), 30 + (card?.centsPerTransaction ?? 0)),
    ach: Math.round(Math.min(amount * bankShare, most)),
  }
}

export const accounts = {
  'stripe-create-connected-account': {
    who: 'signed in',
    run(call) {
      const appID = idIn(call, 'databaseAppID')
      mustHold(call, appID, 'Commerce')
      const {records, caller} = call
      mustBeOn(call, appID, 'commerceEnabled', 'Payments aren’t switched on for this app yet.')
      const known = shopOf(records, appID)
      if (known) return {success: true, account: known.accountID}
      const accountID = newID(records, 'acct')
      const {full, nickname = 'This app'} = namesOf(records, appID)
      const account: Account = {
        appID,
        charges_enabled: false,
        payouts_enabled: false,
        email: caller.email,
        business_profile: {name: full ?? nickname},
      }
      records.update({
        [accountPath(accountID)]: account,
        [`/apps/${appID}/commerce/config/stripeConnect/accountID`]: accountID,
      })
      return {success: true, account: accountID}
    },
  },

  'stripe-create-connected-account-link': {
    who: 'signed in',
    run(call) {
      const {accountID, appID} = asOwner(call)
      const anHour = secondsNow(call) + 3600
      const place = {page: 'onboarding', accountID, id: appID, manager: call.caller.uid} as const
      const page = addressOf(call.records, place, anHour)
      return {success: true, url: call.origin + page}
    },
  },

  'stripe-connected-account-create-account-session': {
    who: 'signed in',
    run(call) {
      asOwner(call)
      return {success: true, client_secret: randomBytes(24).toString('base64url')}
    },
  },

  'stripe-fetch-connected-account': {
    who: 'signed in',
    run(call) {
      const {appID, accountID, account} = asMember(call)
      const {charges_enabled, payouts_enabled, email, business_profile} = account
      const mayManage = holds(call.records, appID, call.caller, 'Commerce')
      return {id: accountID, charges_enabled, payouts_enabled, ...(mayManage && {email, business_profile})}
    },
  },

  'stripe-connected-account-update-transaction-service-fees-and-discounts': {
    who: 'signed in',
    run(call) {
      const {appID} = asOwner(call)
      const {serviceFee, achDiscount} = call.body
      call.records.update({
        ...surcharge(appID, 'serviceFee', serviceFee),
        ...surcharge(appID, 'achDiscount', achDiscount),
      })
      return {success: true}
    },
  },

  'stripe-connected-account-calculate-transaction-fees': {
    who: 'signed in',
    run(call) {
      const {appID} = asOwner(call)
      const config = read<CommerceConfig>(call.records, `/apps/${appID}/commerce/config`)
      return {success: true, totalFee: costs(centsFrom(call.body.amount), config?.vantiloFees)}
    },
  },

  'update-commerce-vantilo-fees': {
    who: 'signed in',
    run(call) {
      const appID = idIn(call, 'databaseAppID')
      mustBeStaff(call)
      const {overallPercent, ...others} = mapIn(call, 'vantiloFees')
      const [card, ach] = [others.card, others.ach].map(fees => (isMap(fees) ? fees : {}))
      call.records.update({
        [`/apps/${appID}/commerce/config/vantiloFees`]: {
          overallPercent: share(overallPercent),
          card: {percent: share(card?.percent), centsPerTransaction: fee(card?.centsPerTransaction)},
          ach: {
            percentCombinedWithStripe: share(ach?.percentCombinedWithStripe),
            maxFeeCentsCombinedWithStripe: fee(ach?.maxFeeCentsCombinedWithStripe),
          },
        },
      })
      return {success: true}
    },
  },
} satisfies Endpoints
