import {useEffect, useEffectEvent} from 'react'
import {Database} from '#/services/Database'

/** Calls `onNotification` when a notification about an invoice arrives while the screen is open. */
export function useInvoiceNotifications(onNotification: () => void) {
  const callOnNotification = useEffectEvent(onNotification)
  useEffect(() => {
    const openedAt = Database.serverTime()
    // The first call reports the newest existing notification, which the comparison of dates ignores.
    return Database.subscribeToNewUserNotifications(({stripeInvoiceID, date}) => {
      if (stripeInvoiceID && date > openedAt) callOnNotification()
    })
  }, [])
}
