import {getSchoolValue} from '#/core/schoolValues'
import {localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'
import {platformOS} from '#/device/platform'
import {build} from '#build/build'

type Event = {event_type: string; time: number; event_properties?: object; user_properties?: object}

const key = getSchoolValue('amplitudeAPIKey')
const receiver = key && build.analyticsURL

let deviceID = ''
let user: Promise<string | undefined> | undefined
let waiting: {event: Event; by: typeof user}[] = []

// Loaded lazily: the first events are logged before the sign-in code is needed.
const fetchUserID = async () => (await import('./signIn')).getUserID()

async function start() {
  deviceID = (await localStorageGetItemAsync('analyticsDeviceID')) ?? ''
  if (deviceID) return
  deviceID = `${Date.now().toString(36)}-${Math.random().toString(36).slice(2)}`
  await localStorageSetItemAsync('analyticsDeviceID', deviceID)
}

async function send() {
  const noted = waiting
  waiting = []
  const events = await Promise.all(
    noted.map(async ({event, by}) => ({...event, user_id: await by, device_id: deviceID, platform: platformOS})),
  )
  await fetch(receiver, {
    method: 'POST',
    headers: {'Content-Type': 'application/json'},
    body: JSON.stringify({api_key: key, events}),
  })
}

// These calls are never awaited and their errors are ignored: the app must work without analytics.

function report(event: Omit<Event, 'time'>) {
  if (!receiver) return
  if (waiting.length === 0) setTimeout(() => void send().catch(() => {}), 1000)
  waiting.push({event: {...event, time: Date.now()}, by: user})
}

export const initialize = () => void (receiver && start().catch(() => {}))

export const setUserID = () => {
  user = fetchUserID()
}

export const setUserProperties = (properties: object) =>
  report({event_type: '$identify', user_properties: {$set: properties}})

export const logEvent = (name: string, properties?: object | null) =>
  report(properties ? {event_type: name, event_properties: properties} : {event_type: name})

async function record(email?: string | null, name?: string | null) {
  const {recordSession} = await import('#/device/sessionRecording')
  await recordSession(build.smartlookProjectKey, {id: await fetchUserID(), email, name})
}

/** Starts session recording for the signed-in user, if the build has a project for it. */
export const initializeSmartlook = (email?: string | null, name?: string | null) =>
  void (build.smartlookProjectKey && record(email, name).catch(() => {}))
