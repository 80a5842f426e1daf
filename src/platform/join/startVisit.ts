import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'

/** Looking around makes other apps the current one. The visit's end brings back the one the person came from. */
export function startVisit() {
  const appID = School.getDatabaseAppID()
  const config = Rex.getConfig()

  const visit = {
    isOver: false,
    end() {
      visit.isOver = true
      const isOutsideAnyApp = Glob.get('appIsVantilolike') && !Rex.getLoginStatus()
      School.setDatabaseAppID(isOutsideAnyApp ? 'VANTILO' : appID)
      if (isOutsideAnyApp) Rex.resetConfig()
      else Rex.setConfig(config)
    },
  }
  return visit
}
