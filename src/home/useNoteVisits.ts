import {useEffect, useRef} from 'react'
import {clearBadge} from '#/device/badge'
import {forgetAskedApp} from '#/device/pageAddress'
import {useInSight} from '#/device/useInSight'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {registerDevice} from './registerDevice'
import {stayingInThisApp} from './stayingInThisApp'

async function rememberKindOfApp() {
  const isStillHere = stayingInThisApp()
  const appType = await Database.fetchAppCommunityType()
  if (isStillHere()) Rex.setConfig({...Rex.getConfig(), appType})
}

/** Notes a member's visit. Nobody waits for it; after a failure, the next visit does it. */
function noteVisit() {
  Analytics.logEvent('view_root')
  const steps = [
    clearBadge(),
    Database.setLastViewedRootAtTimestamp(),
    Database.incrementUserSessionCount(),
    registerDevice(),
    Database.sendKeptChatLines(),
    Database.sendKeptAnswers(),
    rememberKindOfApp(),
    Database.rememberApp(School.getDatabaseAppID()),
  ]
  forgetAskedApp()
  for (const step of steps) step.catch(() => {})
}

/** Milliseconds after which whoever comes back counts as a visitor again. */
const longVisit = 3600_000

/** The app may stay open for days: coming back to it is a visit too. */
export function useNoteVisits() {
  const isInSight = useInSight()
  const notedAt = useRef(0)

  useEffect(() => {
    notedAt.current = Date.now()
    noteVisit()
  }, [])
  useEffect(() => {
    if (!isInSight || Date.now() - notedAt.current < longVisit) return
    notedAt.current = Date.now()
    Database.setLastViewedRootAtTimestamp().catch(() => {})
  }, [isInSight])
}
