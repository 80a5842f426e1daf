import type {SubscriptionDetails, UpcomingInvoice} from '#/core/paymentRecords'
import {receiptOf} from '../../processor/addresses.ts'
import {couponIn, redeeming} from '../../processor/coupons.ts'
import {methodOf} from '../../processor/invoices.ts'
import {invoiceReply, subscriptionReply} from '../../processor/replies.ts'
import {
  accountPath,
  day,
  isoOf,
  recordIn,
  type Shop,
  type StoredSubscription,
  secondsNow,
} from '../../processor/store.ts'
import {endAtPeriodEnd, subscribe, upcoming} from '../../processor/subscriptions.ts'
import {idIn, maybeIDIn, maybeMapIn, maybeTextIn, texts} from '../body.ts'
import {type Asked, type Call, type Endpoints, Refusal} from '../contract.ts'
import {
  billedIn,
  childIn,
  collectionMethodIn,
  mustHaveMethod,
  newest,
  payersIn,
  plansIn,
  termsIn,
  wholeNumberIn,
} from './bills.ts'
import {asOwner, asPayer, type Payer} from './rights.ts'

type Seen = Pick<Payer, 'account'> & Partial<Pick<Payer, 'sees'>>

function subscriptionIn<Field extends string>(
  call: Asked<Field>,
  field: NoInfer<Field>,
  {account, sees = () => true}: Seen,
) {
  const subscription = recordIn(account.subscriptions, idIn(call, field))
  if (!subscription || !sees(subscription.customer)) throw new Refusal('There is no such subscription.')
  return subscription
}

function detailsOf(call: Call, shop: Shop, subscription: StoredSubscription): SubscriptionDetails {
  const {id, canceled_at, cancel_at_period_end = false, current_period_end} = subscription
  const {invoices = {}, charges = {}} = shop.account
  const bills = Object.values(invoices).filter(bill => bill.subscription === id && bill.total > 0)
  return {
    subscriptionID: id,
    canceledAt: canceled_at ? isoOf(canceled_at) : null,
    cancelAtPeriodEnd: cancel_at_period_end,
    currentPeriodEnd: isoOf(current_period_end),
    charges: bills.map(bill => {
      const charge = charges[bill.payment_intent?.latest_charge ?? '']
      const receiptUrl = charge?.status === 'succeeded' && receiptOf(call, shop.accountID, charge.id)
      return {
        id: bill.id,
        date: isoOf(bill.status_transitions?.paid_at ?? bill.created),
        amount: bill.total,
        status: bill.status,
        ...(receiptUrl && {receiptUrl}),
        pdfUrl: invoiceReply(call, shop, bill).invoice_pdf ?? '',
      }
    }),
  }
}

export const subscriptions = {
  'stripe-connected-account-create-subscription': {
    who: 'signed in',
    run(call) {
      const shop = asOwner(call)
      const items = plansIn(call, shop.account)
      const {metadata, ...terms} = termsIn(call)
      const coupon = couponIn(call, shop.account)
      const trialDays = wholeNumberIn(call, 'trial_period_days', 0, 3650)
      const anchor_day = wholeNumberIn(call, 'billing_cycle_anchor_day', 1, 31)
      const cancel_at = wholeNumberIn(call, 'cancel_at', 0, 9_999_999_999)
      if (cancel_at !== undefined && cancel_at <= secondsNow(call) + (trialDays ?? 0) * day) {
        throw new Refusal('A subscription can’t end before its first bill.')
      }
      const notes = maybeMapIn(call, 'metadata')
      const desired_start_date = notes && maybeTextIn({body: notes}, 'desired_start_date')?.slice(0, 30)
      const plan = {
        ...terms,
        ...billedIn(call, shop, terms.collection_method),
        items,
        trialDays,
        anchor_day,
        cancel_at,
        ...(coupon && {discounts: [{coupon}]}),
        metadata: {...metadata, ...(desired_start_date && {desired_start_date})},
      }
      const {id} = subscribe(call, shop, plan, redeeming(shop, coupon))
      const now = asOwner(call)
      return {success: true, subscription: subscriptionReply(call, now, subscriptionIn({body: {id}}, 'id', now))}
    },
  },

  'stripe-connected-account-fetch-subscriptions': {
    who: 'signed in',
    run(call) {
      const payer = asPayer(call)
      const isAsked = payersIn(call, payer)
      const child = childIn(call)
      const statuses = texts(call.body.statuses)
      const found = Object.values(payer.account.subscriptions ?? {}).filter(
        ({customer, status, metadata}) =>
          isAsked(customer) &&
          (statuses.length > 0 ? statuses.includes(status) : status !== 'canceled') &&
          (!child || metadata?.wfChildID === child),
      )
      const shown = newest(call, found, ({created}) => created)
      return {success: true, subscriptions: shown.map(one => subscriptionReply(call, payer, one))}
    },
  },

  'stripe-connected-account-fetch-subscription': {
    who: 'signed in',
    run(call) {
      const payer = asPayer(call)
      return {success: true, ...detailsOf(call, payer, subscriptionIn(call, 'subscriptionID', payer))}
    },
  },

  'stripe-connected-account-fetch-upcoming-invoice': {
    who: 'signed in',
    run(call) {
      const payer = asPayer(call)
      const isAsked = payersIn(call, payer)
      const subscriptionID = maybeIDIn(call, 'subscriptionID')
      const previews = Object.values(payer.account.subscriptions ?? {})
        .filter(({id, customer}) => isAsked(customer) && (!subscriptionID || id === subscriptionID))
        .flatMap(subscription => upcoming(payer.account, subscription) ?? [])
        .sort((a, b) => a.period_end - b.period_end)
      const upcomingInvoice: UpcomingInvoice | null = previews[0] ?? null
      return {success: true, upcomingInvoice}
    },
  },

  'stripe-connected-account-update-subscription-child': {
    who: 'signed in',
    run(call) {
      const shop = asOwner(call)
      const {id} = subscriptionIn(call, 'subscriptionId', shop)
      const child = childIn(call)
      if (!child) throw new Refusal('Choose a child.')
      call.records.update({[`${accountPath(shop.accountID)}/subscriptions/${id}/metadata/wfChildID`]: child})
      return {success: true}
    },
  },

  'stripe-connected-account-update-subscription-collection-method': {
    who: 'signed in',
    run(call) {
      const shop = asOwner(call)
      const {id, customer} = subscriptionIn(call, 'subscriptionID', shop)
      const method = collectionMethodIn(call, 'collectionMethod')
      const isSent = method === 'send_invoice'
      if (!isSent) mustHaveMethod(methodOf(shop.account, customer, id))
      const path = `${accountPath(shop.accountID)}/subscriptions/${id}`
      call.records.update({
        [`${path}/collection_method`]: method,
        [`${path}/days_until_due`]: isSent ? (wholeNumberIn(call, 'daysUntilDue', 0, 999) ?? 0) : null,
        // Whoever pays automatically doesn't pay by cash or check.
        ...(!isSent && {[`${path}/metadata/toBePaidOutOfBand`]: null}),
      })
      return {success: true}
    },
  },

  'stripe-connected-account-cancel-subscription': {
    who: 'signed in',
    run(call) {
      const shop = asOwner(call)
      endAtPeriodEnd(call, shop.accountID, subscriptionIn(call, 'subscriptionID', shop).id)
      return {success: true}
    },
  },
} satisfies Endpoints
