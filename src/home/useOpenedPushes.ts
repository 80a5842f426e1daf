import {useEffect, useEffectEvent} from 'react'
import type {InboxEntry} from '#/core/records'
import type {Navigation} from '#/core/routes'
import {truncate} from '#/core/text'
import {listenToOpenedPushes, type Push} from '#/device/push'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {openMessage} from '#/ui/openMessage'

/** Pushes carry nothing but their words. The inbox shortens these, and a chat keeps its first title there. */
export const entryOfPush = (newestFirst: InboxEntry[], {title, body}: Push['request']['content']) =>
  newestFirst.find(
    entry =>
      (entry.chat || entry.title === title) && [body ?? '', truncate(body ?? '', 100)].includes(entry.body ?? ''),
  )

/** Whoever comes by a push gets to its message, if it is one of this app. */
export function useOpenedPushes(navigation: Navigation) {
  const open = useEffectEvent(async (push: Push) => {
    Analytics.logEvent('push_notification', {notification: push})
    const entry = entryOfPush(await Database.fetchUserNotifications(), push.request.content)
    if (entry) await openMessage(entry, navigation)
  })
  useEffect(() => void listenToOpenedPushes(push => void open(push).catch(() => {})).catch(() => {}), [])
}
