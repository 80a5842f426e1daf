import {useEffect, useEffectEvent} from 'react'
import {listenToOpenedPushes, type Push} from '#/device/push'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {openMessage} from '#/ui/openMessage'
import {useNavigation} from '#/ui/useNavigation'
import {entryOfPush} from './entryOfPush'

/** Opens the message of a push notification that the user has tapped, if it belongs to this app. */
export function useOpenedPushes() {
  const navigation = useNavigation()
  const open = useEffectEvent(async (push: Push) => {
    Analytics.logEvent('push_notification', {notification: push})
    const entry = entryOfPush(await Database.fetchUserNotifications(), push.request.content)
    if (entry) await openMessage(entry, navigation)
  })
  // There is nothing to unsubscribe: the next home screen replaces this listener.
  useEffect(() => void listenToOpenedPushes(push => void open(push).catch(() => {})).catch(() => {}), [])
}
