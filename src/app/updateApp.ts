import {checkForUpdateAsync, fetchUpdateAsync} from '#/device/updates'
import {Analytics} from '#/services/Analytics'
import {Util} from '#/services/Util'

/** Downloads an update and restarts the app with it. Failures are ignored. */
export async function fetchLatestAppVersion() {
  try {
    if (!(await checkForUpdateAsync()).isAvailable) return
    Analytics.logEvent('action_installingAppUpdate')
    await fetchUpdateAsync()
    Util.alert(`New app updates incoming! ${Util.randomCelebratoryEmoji()}`, 'Reloading your app...')
    setTimeout(Util.reloadApp, 1500)
  } catch {}
}
