import {useEffect} from 'react'
import {Database} from '#/services/Database'

/**
 * Requests a session for the payment processor's embedded components when the screen opens. Only the request itself is
 * required: no screen shows these components, so the response and failures are ignored.
 */
export function useRequestProcessorSession() {
  useEffect(() => {
    Database.stripeConnectedAccountSessionClientSecret().catch(() => {})
  }, [])
}
