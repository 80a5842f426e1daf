import {build} from '#build/build'
import {platformOS} from './platform'

const service = () => import('expo-notifications')

/** Pushes need a project, and on Android a file from Firebase. Builds without them never ask for the permission. */
const canReceive = Boolean(build.pushProjectID && (platformOS !== 'android' || build.googleServicesFile))

export async function readPushPermission() {
  if (!canReceive) return {status: 'unavailable', canAskAgain: false}
  const {status, canAskAgain} = await (await service()).getPermissionsAsync()
  return {status: String(status), canAskAgain}
}

export async function askForPushPermission() {
  const {status} = await (await service()).requestPermissionsAsync()
  return String(status)
}

/** The address that pushes to this device are sent to. */
export async function fetchPushToken() {
  const {data} = await (await service()).getExpoPushTokenAsync({projectId: build.pushProjectID})
  return data
}

export type Push = {
  request: {
    identifier: string
    /** `data` is a `PushSubject`, and missing in older ones. */
    content: {title: string | null; body: string | null; data?: Record<string, unknown> | null}
  }
}

let tellNewest: (push: Push) => void = () => {}
let toldLast = ''
let isListening = false

function tell(push: Push) {
  if (push.request.identifier === toldLast) return
  toldLast = push.request.identifier
  tellNewest(push)
}

/** Calls `newest` for every push that somebody opens, also for the one that started the app. Replaces earlier callers. */
export async function listenToOpenedPushes(newest: typeof tellNewest) {
  tellNewest = newest
  if (isListening) return
  isListening = true
  const {addNotificationResponseReceivedListener, clearLastNotificationResponse, getLastNotificationResponse} =
    await service()
  addNotificationResponseReceivedListener(({notification}) => tell(notification))
  const first = getLastNotificationResponse()
  // Otherwise it would be told again after a restart of the program.
  clearLastNotificationResponse()
  if (first) tell(first.notification)
}
