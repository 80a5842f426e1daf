import {clearBadge} from '#/device/badge'
import {forgetAskedApp} from '#/device/pageAddress'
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

/** What each visit of a member leaves behind. Nobody waits for it, and what fails is done by the next visit. */
export function noteVisit() {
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
