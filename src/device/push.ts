import {build} from '#build/build'
import {platformOS} from './platform'

const service = () => import('expo-notifications')

/**
 * Push notifications need an Expo project and, on Android, Firebase's configuration file. Without these, the app
 * doesn't ask for permission.
 */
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

/** The token to which push notifications for this device are sent. */
export async function fetchPushToken() {
  const {data} = await (await service()).getExpoPushTokenAsync({projectId: build.pushProjectID})
  return data
}

export type Push = {
  request: {
    identifier: string
    /** `data` is a `PushData`: it tells which message to open. Older notifications have none. */
    content: {title: string | null; body: string | null; data?: Record<string, unknown> | null}
  }
}

let listener: (push: Push) => void = () => {}
let lastIdentifier = ''
let isListening = false

function report(push: Push) {
  if (push.request.identifier === lastIdentifier) return
  lastIdentifier = push.request.identifier
  listener(push)
}

/**
 * Calls `onOpen` for every push notification that the user opens, including the one that started the app. Replaces the
 * previous listener.
 */
export async function listenToOpenedPushes(onOpen: typeof listener) {
  listener = onOpen
  if (isListening) return
  isListening = true
  const {addNotificationResponseReceivedListener, clearLastNotificationResponse, getLastNotificationResponse} =
    await service()
  addNotificationResponseReceivedListener(({notification}) => report(notification))
  const first = getLastNotificationResponse()
  // Without this, the same notification would be reported again after a reload of the app.
  clearLastNotificationResponse()
  if (first) report(first.notification)
}
