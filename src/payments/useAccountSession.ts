import {useEffect} from 'react'
import {Database} from '#/services/Database'

/** Opens a session for the payment processor's own parts of a page. Where it has none to show, nothing waits for it. */
export function useAccountSession() {
  useEffect(() => {
    Database.stripeConnectedAccountSessionClientSecret().catch(() => {})
  }, [])
}
