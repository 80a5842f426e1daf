import {useEffect, useRef} from 'react'
import {clearBadge} from '#/device/badge'
import {removeAppIDFromURL} from '#/device/pageURL'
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

/** Logs a visit and sends what was saved offline. Failed steps are ignored, since the next visit repeats them. */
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
  // From now on, reloading the page opens the member's last app, not the app in the page's link.
  removeAppIDFromURL()
  for (const step of steps) step.catch(() => {})
}

/** Minimum interval between two updates of the time of the last visit, in milliseconds. */
const updateInterval = 3600_000

/**
 * Logs a visit when the home screen opens. The app may stay open for days after that, so returning to it also updates
 * the time of the last visit.
 */
export function useStartVisit() {
  const isForeground = useIsForeground()
  const updatedAt = useRef(0)

  useEffect(() => {
    updatedAt.current = Date.now()
    logVisit()
  }, [])
  useEffect(() => {
    if (!isForeground || Date.now() - updatedAt.current < updateInterval) return
    updatedAt.current = Date.now()
    Database.setLastViewedRootAtTimestamp().catch(() => {})
  }, [isForeground])
}
