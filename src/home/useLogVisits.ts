import {useEffect, useRef} from 'react'
import {clearBadge} from '#/device/badge'
import {clearLinkedApp} from '#/device/pageURL'
import {useIsForeground} from '#/device/useIsForeground'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {registerDevice} from './registerDevice'
import {rememberCurrentApp} from './rememberCurrentApp'

async function loadAppType() {
  const isSameApp = rememberCurrentApp()
  const appType = await Database.fetchAppCommunityType()
  if (isSameApp()) Rex.setConfig({...Rex.getConfig(), appType})
}

/**
 * Logs a visit and sends what was saved offline. Nothing waits for these steps. If one fails, the next visit repeats
 * it.
 */
function logVisit() {
  Analytics.logEvent('view_root')
  const steps = [
    clearBadge(),
    Database.setLastViewedRootAtTimestamp(),
    Database.incrementUserSessionCount(),
    registerDevice(),
    Database.flushChatOutbox(),
    Database.flushFormOutbox(),
    loadAppType(),
    Database.saveLastApp(School.getDatabaseAppID()),
  ]
  clearLinkedApp()
  for (const step of steps) step.catch(() => {})
}

/** Time since the last visit, in milliseconds, after which returning to the app counts as a new visit. */
const visitTimeout = 3600_000

/** Logs visits. The app may stay open for days, so returning to it also counts as a visit. */
export function useLogVisits() {
  const isForeground = useIsForeground()
  const loggedAt = useRef(0)

  useEffect(() => {
    loggedAt.current = Date.now()
    logVisit()
  }, [])
  useEffect(() => {
    if (!isForeground || Date.now() - loggedAt.current < visitTimeout) return
    loggedAt.current = Date.now()
    Database.setLastViewedRootAtTimestamp().catch(() => {})
  }, [isForeground])
}
