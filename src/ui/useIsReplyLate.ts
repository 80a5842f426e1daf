import {useMemo} from 'react'
import {isOffline} from '#/device/network'
import {useTimedOut} from './useTimedOut'

/** How long a reply may take before people are told that it is late, in ms. */
const timeout = 5000

/**
 * Whether the reply to a request is late. If the device is offline, it counts as late at once. `request` is any value
 * that stands for the pending request. It is falsy if there is none.
 */
export function useIsReplyLate(request: unknown) {
  const isSlow = useTimedOut(request, timeout)
  const wasOffline = useMemo(() => Boolean(request) && isOffline(), [request])
  return wasOffline || isSlow
}
