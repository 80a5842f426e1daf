import {useState} from 'react'
import {sleep} from '#/core/sleep'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'

/** The total of all open invoices. */
export function useTotalDue() {
  const [load, setLoad] = useState({delay: 0})
  const total = useRead(async () => {
    if (load.delay) await sleep(load.delay)
    return (await Database.stripeConnectedAccountFetchInvoiceAnalytics()).totalUnpaid
  }, [load])
  /** Reloads the total after `delay` ms. Meanwhile it is undefined. */
  return {total, reload: (delay = 0) => setLoad({delay})}
}
