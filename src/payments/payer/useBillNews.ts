import {useEffect, useEffectEvent} from 'react'
import {Database} from '#/services/Database'

/** Calls when a message about a bill arrives while the screen is open. */
export function useBillNews(onNews: () => void) {
  const tell = useEffectEvent(onNews)
  useEffect(() => {
    const opened = Database.serverTime()
    return Database.subscribeToNewUserNotifications(({stripeInvoiceID, date}) => {
      if (stripeInvoiceID && date > opened) tell()
    })
  }, [])
}
