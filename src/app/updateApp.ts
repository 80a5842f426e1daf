import {checkForUpdateAsync, fetchUpdateAsync} from '#/device/updates'
import {Analytics} from '#/services/Analytics'
import {Util} from '#/services/Util'

/** Fetches a newer program and starts again with it. Nobody is troubled when that fails. */
export async function fetchLatestAppVersion() {
  try {
    if (!(await checkForUpdateAsync()).isAvailable) return
    Analytics.logEvent('action_installingAppUpdate')
    await fetchUpdateAsync()
    Util.alert(`New app updates incoming! ${Util.randomCelebratoryEmoji()}`, 'Reloading your app...')
    setTimeout(Util.reloadApp, 1500)
  } catch {}
}
