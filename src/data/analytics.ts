import {getBuildSetting} from '#/core/buildSettings'
import {localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'
import {platformOS} from '#/device/platform'
import {build} from '#build/build'

// All exported functions return immediately and ignore errors, since the app must work without analytics.

type AnalyticsEvent = {event_type: string; time: number; event_properties?: object; user_properties?: object}

const apiKey = getBuildSetting('amplitudeAPIKey')
const analyticsURL = apiKey && build.analyticsURL

let deviceID = ''
let userID: Promise<string | undefined> | undefined
/** Events of the last second. They are sent together. */
let queue: {event: AnalyticsEvent; userID: typeof userID}[] = []

// Loads the sign-in module on demand: the first screen logs events, too, and must not wait for this module.
const fetchUserID = async () => (await import('./signIn')).getUserID()

async function loadDeviceID() {
  deviceID = (await localStorageGetItemAsync('analyticsDeviceID')) ?? ''
  if (deviceID) return
  deviceID = `${Date.now().toString(36)}-${Math.random().toString(36).slice(2)}`
  await localStorageSetItemAsync('analyticsDeviceID', deviceID)
}

async function send() {
  const batch = queue
  queue = []
  const events = await Promise.all(
    batch.map(async ({event, userID}) => ({
      ...event,
      user_id: await userID,
      device_id: deviceID,
      platform: platformOS,
    })),
  )
  await fetch(analyticsURL, {
    method: 'POST',
    headers: {'Content-Type': 'application/json'},
    body: JSON.stringify({api_key: apiKey, events}),
  })
}

function enqueue(event: Omit<AnalyticsEvent, 'time'>) {
  if (!analyticsURL) return
  if (queue.length === 0) setTimeout(() => void send().catch(() => {}), 1000)
  queue.push({event: {...event, time: Date.now()}, userID})
}

export const initialize = () => void (analyticsURL && loadDeviceID().catch(() => {}))

/** Adds the id of the user who is signed in now to all further events. */
export const setUserID = () => {
  userID = fetchUserID()
}

export const setUserProperties = (properties: object) =>
  enqueue({event_type: '$identify', user_properties: {$set: properties}})

export const logEvent = (name: string, properties?: object | null) =>
  enqueue(properties ? {event_type: name, event_properties: properties} : {event_type: name})

async function startRecording(email?: string | null, name?: string | null) {
  const {recordSession} = await import('#/device/sessionRecording')
  await recordSession(build.smartlookProjectKey, {id: await fetchUserID(), email, name})
}

/** Starts session recording for the signed-in user, if the build has a project for it. */
export const initializeSmartlook = (email?: string | null, name?: string | null) =>
  void (build.smartlookProjectKey && startRecording(email, name).catch(() => {}))
