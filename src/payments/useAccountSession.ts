import {useEffect} from 'react'
import {Database} from '#/services/Database'

/**
 * Opens a session for the payment processor's embedded components. The screen doesn't depend on it, so failures are
 * ignored.
 */
export function useAccountSession() {
  useEffect(() => {
    Database.stripeConnectedAccountSessionClientSecret().catch(() => {})
  }, [])
}
