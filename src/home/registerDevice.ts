import {aboutDevice} from '#/device/aboutDevice'
import {askForPushPermission, fetchPushToken, readPushPermission} from '#/device/push'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {rememberCurrentApp} from './rememberCurrentApp'

/**
 * Asks whether the user wants notifications. The system's own permission dialog appears only once, so it follows only
 * if the user agrees here.
 */
const askForConsent = () =>
  new Promise<boolean>(resolve => {
    const name = Rex.getConfig()?.names?.nickname || 'this app'
    Util.alert(
      'Can we send you notifications?',
      `This will let ${name} give you relevant alerts & messages. We recommend you allow notifications; you can always turn them off later.`,
      [
        {text: 'Not Now', onPress: () => resolve(false)},
        {text: 'Yes 👍', onPress: () => resolve(true)},
      ],
    )
  })

/** Returns the push token of this device, if the user wants notifications. */
async function requestPushToken() {
  const {status, canAskAgain} = await readPushPermission()
  Analytics.logEvent('action_root_checkingPushNotificationsStatus', {status, canAskAgain})
  let isGranted = status === 'granted'

  if (!isGranted && canAskAgain) {
    if (!(await askForConsent())) {
      Analytics.logEvent('action_root_userDeclinedPushNotificationsAsk')
      return
    }
    Analytics.logEvent('action_root_requestingPushNotifications')
    isGranted = (await askForPushPermission()) === 'granted'
    if (!isGranted) Analytics.logEvent('action_root_userRejectedPushNotifications')
  }

  if (isGranted) {
    Analytics.logEvent('action_root_userGrantedPushNotifications')
    try {
      const token = await fetchPushToken()
      Analytics.logEvent('action_root_FetchedPushToken')
      if (token) return token
    } catch (error) {
      Util.alert('Oops!', `We were unable to register this device for push notifications | ${error}`)
    }
  }
  Analytics.logEvent('action_root_userHasNotGrantedPushNotifications')
}

/** Saves this device in the member's record, with or without a push token. */
export async function registerDevice() {
  const isSameApp = rememberCurrentApp()
  const pushToken = await requestPushToken().catch(() => undefined)
  const device = await aboutDevice()
  if (!isSameApp()) return
  Analytics.logEvent(`action_root_savingDevice${pushToken ? 'With' : 'Without'}PushToken`, device)
  await Database.setDeviceData({...device, ...(pushToken && {pushToken})})
}
