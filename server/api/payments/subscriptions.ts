/*
 * Creates, lists, changes and cancels the subscriptions of an app's payment account. Endpoints
 * that change something require a payments admin. The reading ones are open to members, but
 * `customerIDIn` or `canSee` narrows them to the caller's own customer unless the caller is an
 * admin. Endpoints for a single subscription look it up with `subscriptionIn`, and values from the
 * request are checked before the processor is told to change anything.
 */
import type {SubscriptionDetails} from '#/core/paymentRecords'
import {RefusedError} from '../../records.ts'
import {isoOf, secondsNow, secondsPerDay} from '../../seconds.ts'
import {idIn, maybeIDIn, maybeMapIn, maybeTextIn, stringsIn} from '../body.ts'
import type {Call, Endpoints, RequestWith} from '../contract.ts'
import {memberOf} from '../privileges.ts'
import {billingAccessForMember, paymentAccountIfPaymentsAdmin} from './access.ts'
import {withChildName} from './children.ts'
import {
  collectionMethodIn,
  couponIn,
  customerIDToBill,
  mustHaveMethod,
  subscriptionItemsIn,
  termsIn,
} from './newInvoices.ts'
import type {PaymentAccount, Subscription} from './processor.ts'
import {childIDIn, customerIDIn, newest, wholeNumberIn} from './requests.ts'

/**
 * Finds the subscription that the request names. One that the caller may not see is refused with
 * the same words as one that doesn't exist, so the reply doesn't reveal that the id is taken.
 * Without `canSee`, everything is visible, so callers that omit it must have checked for a
 * payments admin first.
 */
function subscriptionIn<Field extends string>(
  call: RequestWith<Field>,
  field: NoInfer<Field>,
  {subscriptions}: PaymentAccount,
  canSee = (_: string) => true,
) {
  const subscription = subscriptions.find(idIn(call, field))
  if (!subscription || !canSee(subscription.customer.id)) throw new RefusedError('There is no such subscription.')
  return subscription
}

/** Adds `hasLeft` if the payer has left the app. Their customer record and subscriptions remain. */
function withHasLeft({records}: Pick<Call, 'records'>, {appID}: PaymentAccount, subscription: Subscription) {
  // `userID` is only needed for the check and is kept out of the reply. Customers without one, who
  // never were linked to a member, don't count as having left.
  const {userID, ...customer} = subscription.customer
  const hasLeft = userID !== undefined && !memberOf(records, appID, userID)
  return {...subscription, customer: {...customer, ...(hasLeft && {hasLeft})}}
}

/**
 * The `charges` of the reply are really the subscription's invoices, including unpaid ones but not
 * those with a total of 0.
 */
function detailsOf({invoices, charges}: PaymentAccount, subscription: Subscription): SubscriptionDetails {
  const {id, customer, canceled_at, cancel_at_period_end = false, current_period_end} = subscription
  const successfulCharges = charges.list({customer: customer.id, status: 'succeeded'})
  return {
    subscriptionID: id,
    canceledAt: canceled_at ? isoOf(canceled_at) : null,
    cancelAtPeriodEnd: cancel_at_period_end,
    currentPeriodEnd: isoOf(current_period_end),
    charges: invoices
      .list({subscription: id})
      .filter(({total}) => total > 0)
      .map(invoice => {
        // A receipt exists only if the invoice's latest charge succeeded. Without a payment, the
        // id is undefined, nothing matches, and `receiptUrl` is left out.
        const receiptUrl = successfulCharges.find(
          charge => charge.id === invoice.payment_intent?.latest_charge?.id,
        )?.receipt_url
        // The date is that of the payment or, as long as there is none, that of the invoice's
        // creation.
        return {
          id: invoice.id,
          date: isoOf(invoice.status_transitions?.paid_at ?? invoice.created),
          amount: invoice.total,
          status: invoice.status,
          ...(receiptUrl && {receiptUrl}),
          pdfUrl: invoice.invoice_pdf ?? '',
        }
      }),
  }
}

export const subscriptions = {
  'stripe-connected-account-create-subscription'(call) {
    const account = paymentAccountIfPaymentsAdmin(call)
    const items = subscriptionItemsIn(call, account)
    const {metadata, ...terms} = termsIn(call)
    const trial_period_days = wholeNumberIn(call, 'trial_period_days', 0, 3650)
    const anchor_day = wholeNumberIn(call, 'billing_cycle_anchor_day', 1, 31)
    const cancel_at = wholeNumberIn(call, 'cancel_at', 0, 9_999_999_999)
    // Compared in seconds. With a trial of 30 days, the end must be more than 30 * 86,400 =
    // 2,592,000 seconds from now. Without a trial, it just has to be in the future.
    if (cancel_at !== undefined && cancel_at <= secondsNow(call) + (trial_period_days ?? 0) * secondsPerDay) {
      throw new RefusedError('A subscription can’t end before its first invoice.')
    }
    const requestMetadata = maybeMapIn(call, 'metadata')
    // This is only kept as text in the metadata. The trial, the anchor day and the end don't
    // depend on it.
    const desired_start_date =
      requestMetadata && maybeTextIn({body: requestMetadata}, 'desired_start_date')?.slice(0, 30)
    const names = items.map(({product}) => product.name).join(', ')
    const details = {
      ...terms,
      customer: customerIDToBill(call, account, terms.collection_method),
      items: items.map(({product, quantity}) => ({price: product.default_price.id, quantity})),
      coupon: couponIn(call),
      description: withChildName(call.records, account.appID, metadata, names),
      trial_period_days,
      anchor_day,
      cancel_at,
      metadata: {...metadata, ...(desired_start_date && {desired_start_date})},
    }
    return {
      success: true,
      subscription: withHasLeft(call, account, account.subscriptions.create(details, call.idempotencyKey)),
    }
  },

  'stripe-connected-account-fetch-subscriptions'(call) {
    const access = billingAccessForMember(call)
    const {account} = access
    const child = childIDIn(call)
    const statuses = stringsIn(call.body.statuses)
    // Without requested statuses, everything but canceled subscriptions matches, so whoever wants
    // those has to name 'canceled'. Members who aren't customers yet get an empty list rather than
    // a refusal.
    const matches = account.subscriptions
      .list({customer: customerIDIn(call, access)})
      .filter(
        ({status, metadata}) =>
          (statuses.length > 0 ? statuses.includes(status) : status !== 'canceled') &&
          (!child || metadata?.wfChildID === child),
      )
    // The limit is applied after filtering, so it counts matching subscriptions only.
    const subscriptions = newest(call, matches, ({created}) => created)
    return {success: true, subscriptions: subscriptions.map(one => withHasLeft(call, account, one))}
  },

  'stripe-connected-account-fetch-subscription'(call) {
    const {account, canSee} = billingAccessForMember(call)
    return {success: true, ...detailsOf(account, subscriptionIn(call, 'subscriptionID', account, canSee))}
  },

  'stripe-connected-account-fetch-upcoming-invoice'(call) {
    const access = billingAccessForMember(call)
    const {subscriptions} = access.account
    const subscriptionID = maybeIDIn(call, 'subscriptionID')
    // The requested id merely filters what the caller may see, so somebody else's subscription
    // yields null, not a refusal. Subscriptions without a next invoice drop out, and of the
    // others, the one whose period ends first wins.
    const previews = subscriptions
      .list({customer: customerIDIn(call, access)})
      .filter(({id}) => !subscriptionID || id === subscriptionID)
      .flatMap(({id}) => subscriptions.nextInvoice(id) ?? [])
      .sort((a, b) => a.period_end - b.period_end)
    return {success: true, upcomingInvoice: previews[0] ?? null}
  },

  'stripe-connected-account-update-subscription-child'(call) {
    const account = paymentAccountIfPaymentsAdmin(call)
    // The field is spelled `subscriptionId` here, but `subscriptionID` in the other endpoints.
    const {id, items} = subscriptionIn(call, 'subscriptionId', account)
    const wfChildID = childIDIn(call)
    if (!wfChildID) throw new RefusedError('Choose a child.')
    const names = items.data.map(({price}) => price.product.name).join(', ')
    // Built anew from the product names instead of extending the old description, which may still
    // name another child.
    const description = withChildName(call.records, account.appID, {wfChildID}, names)
    account.subscriptions.update(id, {description, metadata: {wfChildID}})
  },

  'stripe-connected-account-update-subscription-collection-method'(call) {
    const account = paymentAccountIfPaymentsAdmin(call)
    const {id, customer, method} = subscriptionIn(call, 'subscriptionID', account)
    const collection_method = collectionMethodIn(call, 'collectionMethod')
    if (collection_method === 'send_invoice') {
      // Without a number of days, the invoice is due at once.
      const days_until_due = wholeNumberIn(call, 'daysUntilDue', 0, 999) ?? 0
      account.subscriptions.update(id, {collection_method, days_until_due})
    } else {
      // Automatic payments need something to charge: the subscription's own method or else the
      // customer's default. This has to be checked before the update, so that a refusal leaves the
      // subscription as it was.
      mustHaveMethod(method ?? customer.invoice_settings?.default_payment_method)
      // Automatic payments can't be made by cash or check.
      const metadata = {toBePaidOutOfBand: null}
      account.subscriptions.update(id, {collection_method, days_until_due: null, metadata})
    }
  },

  'stripe-connected-account-cancel-subscription'(call) {
    const account = paymentAccountIfPaymentsAdmin(call)
    account.subscriptions.cancel(subscriptionIn(call, 'subscriptionID', account).id)
  },
} satisfies Endpoints
