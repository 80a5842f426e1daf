/*
 * Shows the ongoing subscriptions as a list without a total. Loading, search and rows follow
 * `ongoingSubscriptionKind`. The details screen receives the list's reload callback directly as
 * `onSubscriptionUpdated`, since nothing else on this screen has to be refreshed after a change.
 */
import type {ScreenProps} from '#/core/routes'
import {useScreenView} from '#/ui/useScreenView'
import {helpDialog} from '../helpDialog'
import {ongoingSubscriptionKind} from './kinds'
import {RecordListScreen} from './RecordListScreen'

/** All ongoing subscriptions of the app, including those whose last payment failed. */
export function Subscriptions({navigation}: ScreenProps<'subscriptions'>) {
  useScreenView('subscriptions', {tutorialTask: 'viewAdminSubscriptions'})
  return (
    <RecordListScreen
      title="Subscriptions"
      cardTitle="Active Subscriptions"
      help={helpDialog('subscriptions', 'subscription management')}
      kind={ongoingSubscriptionKind}
      viewAllEvent="touch_subscriptions_viewAllSubscriptions"
      onOpen={(subscription, onSubscriptionUpdated) =>
        navigation.push('commerceSubscriptionDetails', {subscription, onSubscriptionUpdated})
      }
    />
  )
}
