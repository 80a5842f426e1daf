import {useEffect, useEffectEvent} from 'react'
import {Database} from '#/services/Database'

/** Calls `onNews` when a notification about an invoice arrives while the screen is open. */
export function useInvoiceNews(onNews: () => void) {
  const callOnNews = useEffectEvent(onNews)
  useEffect(() => {
    const opened = Database.serverTime()
    return Database.subscribeToNewUserNotifications(({stripeInvoiceID, date}) => {
      if (stripeInvoiceID && date > opened) callOnNews()
    })
  }, [])
}
