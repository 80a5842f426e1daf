import {useEffect} from 'react'
import {Database} from '#/services/Database'

/**
 * Opens a session for the payment processor's embedded components. The app shows none of them itself, so the
 * response and failures are ignored.
 */
export function useProcessorSession() {
  useEffect(() => {
    Database.stripeConnectedAccountSessionClientSecret().catch(() => {})
  }, [])
}
