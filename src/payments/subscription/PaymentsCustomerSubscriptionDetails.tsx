import {useState} from 'react'
import {StyleSheet} from 'react-native'
import {logUnexpectedError, reasonOf} from '#/core/outcomes'
import type {Subscription} from '#/core/paymentRecords'
import type {ScreenProps} from '#/core/routes'
import {dayOf} from '#/money/dates'
import {isInLastPeriod, neverBegins} from '#/money/states'
import {ChildInformation} from '#/people/ChildInformation'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {BottomSheetModal} from '#/ui/BottomSheetModal'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {TitledCard} from '#/ui/TitledCard'
import {useOnRefocus} from '#/ui/useOnRefocus'
import {customerPortalURL} from '../customerPortal'
import {DetailAction} from '../details/DetailAction'
import {DetailCard} from '../details/DetailCard'
import {DetailRow} from '../details/DetailRow'
import {DetailScreen} from '../details/DetailScreen'
import {fetchSubscription} from './fetchSubscription'
import {EndNotice, SubscriptionRows} from './SubscriptionRows'

/** One of the member's own subscriptions. They manage it on the payment processor's page. */
export function PaymentsCustomerSubscriptionDetails({route}: ScreenProps<'paymentsCustomerSubscriptionDetails'>) {
  const {child} = route?.params ?? {}
  const [subscription, setSubscription] = useState(route?.params?.subscription)
  const [portalURL, setPortalURL] = useState<string>()

  const manage = async () => {
    const url = await customerPortalURL(
      {},
      'There was a problem opening the subscription management portal. Please try again.',
    )
    if (url) setPortalURL(url)
  }
  const reload = async () => {
    const reloaded = subscription && (await fetchSubscription(subscription))
    if (reloaded) setSubscription(reloaded)
  }
  const closePortal = () => {
    setPortalURL(undefined)
    reload().catch(error => Util.alert("That didn't load", reasonOf(error)))
  }
  // The subscription may have been renewed meanwhile.
  useOnRefocus(() => void reload().catch(logUnexpectedError))
  return (
    <DetailScreen
      title="Subscription Details"
      footer={
        portalURL ? (
          <BottomSheetModal
            url={portalURL}
            // Opens the sheet almost as tall as the screen.
            fullestStyleNative
            onClose={closePortal}
          />
        ) : null
      }
    >
      {subscription ? (
        <>
          <Summary subscription={subscription} />
          {subscription.metadata?.toBePaidOutOfBand ? <CashNotice /> : null}
          <ChildInformation childID={subscription.metadata?.wfChildID} isPayer loadedChild={child} />
          <DetailAction text="Manage Subscription" icon="edit" onPress={manage} />
        </>
      ) : null}
    </DetailScreen>
  )
}

function Summary({subscription}: {subscription: Subscription}) {
  const {status, current_period_end, created, collection_method} = subscription
  const end = dayOf(current_period_end)
  return (
    <DetailCard title="Subscription Summary">
      <SubscriptionRows subscription={subscription} color={status === 'active' ? palette.green : palette.orange} />
      {neverBegins(subscription) ? null : isInLastPeriod(subscription) ? (
        <DetailRow label="Cancelation" value={`Cancels on ${end}`} />
      ) : (
        <DetailRow label="Next Bill" value={end} />
      )}
      <DetailRow label="Created" value={dayOf(created)} />
      <DetailRow
        label="Payment Method"
        value={collection_method === 'charge_automatically' ? 'Automatic payment' : 'Invoice'}
      />
      <EndNotice subscription={subscription} />
    </DetailCard>
  )
}

const CashNotice = () => (
  <TitledCard
    title="Cash/Check Payment"
    icon={<Icon set="MaterialIcons" name="account-balance-wallet" size={22} color={palette.cardTextMuted} />}
  >
    <Text style={styles.text}>
      {`Invoices tied to this subscription should be paid directly to ${Rex.getConfig()?.names?.nickname ?? ''}, rather than through this app.`}
    </Text>
  </TitledCard>
)

const styles = StyleSheet.create({
  text: {fontSize: 15, lineHeight: 21, color: palette.cardText},
})
