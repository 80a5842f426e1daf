import {useState} from 'react'
import {sleep} from '#/core/sleep'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'

/** The sum of all open invoices. */
export function useTotalDue() {
  const [load, setLoad] = useState({delay: 0})
  const total = useRead(async () => {
    if (load.delay) await sleep(load.delay)
    return (await Database.stripeConnectedAccountFetchInvoiceAnalytics()).totalUnpaid
  }, [load])
  /** Asks again after so many milliseconds; until the answer comes there is no total. */
  return {total, reload: (delay = 0) => setLoad({delay})}
}
