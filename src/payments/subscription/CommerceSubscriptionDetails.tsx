import {Fragment, useState} from 'react'
import type {Subscription} from '#/core/paymentRecords'
import type {ScreenProps} from '#/core/routes'
import {dayOf} from '#/money/dates'
import {PaymentNotice} from '#/money/PaymentNotice'
import {customerOf} from '#/money/purchases'
import {isBilledAfterLeaving, ongoingStatuses, subscriptionState} from '#/money/states'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'
import {palette} from '#/ui/palette'
import {save} from '#/ui/save'
import {useOnRefocus} from '#/ui/useOnRefocus'
import {ConfirmedAction} from '../details/ConfirmedAction'
import {DetailCard} from '../details/DetailCard'
import {DetailRow} from '../details/DetailRow'
import {DetailScreen} from '../details/DetailScreen'
import {BillingMethod} from './BillingMethod'
import {fetchSubscription} from './fetchSubscription'
import {LinkedChild} from './LinkedChild'
import {SubscriptionInvoices} from './SubscriptionInvoices'
import {EndNotice, SubscriptionRows} from './SubscriptionRows'
import {UpcomingInvoice} from './UpcomingInvoice'

const colors: Record<string, string | undefined> = {active: palette.green, past_due: palette.orange}

/** A subscription as payments admins see it: who pays, when, and all its invoices. */
export function CommerceSubscriptionDetails({route}: ScreenProps<'commerceSubscriptionDetails'>) {
  const [subscription, setSubscription] = useState(route?.params?.subscription)

  const update = (changes: Partial<Subscription>) => setSubscription(previous => previous && {...previous, ...changes})
  /** Like `update`, but also lets the screen that opened this one reload its data. */
  const updateAndNotify = (changes: Partial<Subscription>) => {
    update(changes)
    route?.params?.onSubscriptionUpdated?.()
  }
  /**
   * The subscription's current state. After an invoice was settled, the subscription may no longer be overdue, and a
   * new period may have begun. Empty if the subscription has ended or can't be loaded: the screen keeps the old state
   * then.
   */
  const fetchCurrent = async () =>
    (subscription && (await fetchSubscription(subscription).catch(() => undefined))) ?? {}
  useOnRefocus(() => void fetchCurrent().then(update))
  return (
    <DetailScreen title="Subscription Details">
      {subscription ? (
        <>
          <DetailCard title="Customer Information">
            <DetailRow label="Name" value={customerOf(subscription)?.name || 'Customer'} />
            <DetailRow label="Email" value={customerOf(subscription)?.email || 'No email'} />
            {isBilledAfterLeaving(subscription) ? <PayerLeftNotice subscription={subscription} /> : null}
            <LinkedChild subscription={subscription} onChange={updateAndNotify} />
          </DetailCard>
          <Summary subscription={subscription} onChange={updateAndNotify} />
          {/* The key makes these cards load again when a new billing period has begun. */}
          <Fragment key={subscription.current_period_end}>
            <UpcomingInvoice subscription={subscription} />
            <SubscriptionInvoices
              subscriptionID={subscription.id}
              onInvoiceUpdated={() => void fetchCurrent().then(updateAndNotify)}
            />
          </Fragment>
          <CancelAction subscription={subscription} onChange={updateAndNotify} />
        </>
      ) : null}
    </DetailScreen>
  )
}

type PartProps = {subscription: Subscription; onChange: (changes: Partial<Subscription>) => void}

function Summary({subscription, onChange}: PartProps) {
  const {status = '', created, metadata, stripeURL} = subscription
  return (
    <DetailCard title="Subscription Summary">
      <SubscriptionRows subscription={subscription} color={colors[status] ?? palette.gray} />
      <DetailRow label="Created" value={dayOf(created)} />
      <BillingMethod subscription={subscription} onChange={onChange} />
      {metadata?.toBePaidOutOfBand ? <DetailRow label="Payment Method" value="Cash/Check" color="#3182CE" /> : null}
      {stripeURL ? <DetailRow label="Stripe Link" value="View in Stripe" url={stripeURL} /> : null}
      <EndNotice subscription={subscription} />
    </DetailCard>
  )
}

function PayerLeftNotice({subscription}: {subscription: Subscription}) {
  const name = customerOf(subscription)?.name || 'The customer'
  const warning = `${name} is no longer a member of this app and can't end this subscription there. It goes on until you cancel it below.`
  return <PaymentNotice tone="amber" lines={[warning]} />
}

/**
 * The button that cancels the subscription. Subscriptions that are overdue or haven't begun yet have it, too, since
 * they would go on billing the customer.
 */
function CancelAction({subscription, onChange}: PartProps) {
  const {id, status = '', cancel_at, cancel_at_period_end, current_period_end} = subscription
  const canEnd = ongoingStatuses.includes(status) || isBilledAfterLeaving(subscription)
  if (cancel_at_period_end || !canEnd) return null
  const isUpcoming = subscriptionState(subscription) === 'upcoming'

  const cancel = async () => {
    const isCanceled = await save(Database.stripeConnectedAccountCancelSubscription(id), {
      title: 'Error',
      errorMessage: 'Failed to cancel subscription. Please try again.',
    })
    if (!isCanceled) return
    // Load the subscription: if it was renewed since this screen opened, it ends later than the screen says.
    const current = await fetchSubscription(subscription).catch(() => undefined)
    // If the subscription can't be loaded, show that it ends with the billing period that this screen knows. A later
    // end that was planned before (`cancel_at`) no longer applies.
    onChange(current ?? {cancel_at_period_end: true, ...(cancel_at && {cancel_at: current_period_end})})
    Util.alert(
      'Subscription Canceled',
      isUpcoming
        ? 'The subscription has been canceled before its first invoice.'
        : 'The subscription has been canceled and will not renew at the end of the current billing period.',
    )
  }
  return (
    <ConfirmedAction
      text="Cancel Subscription"
      busyText="Processing..."
      icon="cancel"
      color="#DC2626"
      event="touch_commerceSubscriptionDetails_cancel"
      question={{
        title: 'Cancel Subscription',
        message: `Are you sure you want to cancel this subscription? ${
          isUpcoming
            ? `It begins on ${dayOf(current_period_end)}. If you cancel it now, it will never be billed.`
            : `The customer will still have access until the end of the current billing period (${dayOf(current_period_end)}).`
        }`,
        no: 'No, Keep Active',
        yes: 'Yes, Cancel Subscription',
      }}
      onPress={cancel}
    />
  )
}
