import type {ScreenProps} from '#/core/routes'
import {useScreenView} from '#/ui/useScreenView'
import {helpDialog} from '../helpDialog'
import {ongoingSubscriptions} from './kinds'
import {RecordList} from './RecordList'

/** All active subscriptions of the app. */
export function Subscriptions({navigation}: ScreenProps<'subscriptions'>) {
  useScreenView('subscriptions', {tutorialTask: 'viewAdminSubscriptions'})
  return (
    <RecordList
      title="Subscriptions"
      cardTitle="Active Subscriptions"
      help={helpDialog('subscriptions', 'subscription management')}
      kind={ongoingSubscriptions}
      viewAllEvent="touch_subscriptions_viewAllSubscriptions"
      onOpen={(subscription, onSubscriptionUpdated) =>
        navigation.push('commerceSubscriptionDetails', {subscription, onSubscriptionUpdated})
      }
    />
  )
}
