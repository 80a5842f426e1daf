import {parseStored} from '#/core/parseStored'
import {generateRandomCode} from '#/core/random'
import type {DeviceData} from '#/core/records'
import {localStorageDeleteItemAsync, localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'
import {ofMember} from './paths'
import {anytime, newKey, serverTimestamp} from './records'
import {getUserID} from './signIn'

/** Returns a value that is generated once and then stored on this device. */
async function loadOrCreate(key: string, create: () => string) {
  const stored = await localStorageGetItemAsync(key)
  if (stored) return stored
  const created = create()
  await localStorageSetItemAsync(key, created)
  return created
}

/**
 * This phone's entry in `/pushTokens`, where the server looks up whose notifications a phone shows. `place` is the path
 * of the entry. The secret proves that a change comes from this phone.
 */
type Registration = {place: string; secret: string}

const loadRegistration = async <Stored extends Registration>(key: string) =>
  parseStored<Stored>(await localStorageGetItemAsync(key), ({place, secret}) => place && secret)

const writeRegistration = ({place, secret}: Registration, user: {uid?: string; isSignedOut?: true}) =>
  anytime.replace(place, {
    ...user,
    secret,
    // Shows the access rules that this phone knows the secret. The proof stays in the record, where the rules accept it
    // again. So it differs for each user and for sign-outs: otherwise, other people could make use of it.
    proof: user.isSignedOut ? secret : `${secret}${user.uid}`,
    at: serverTimestamp(),
  })

/**
 * Makes this phone show the notifications of the signed-in user. Admins can read their members' push tokens, so only
 * the phone itself, which knows the secret, can register its token for another user.
 */
async function registerPushToken(pushToken: string) {
  const uid = getUserID()
  const secret = await loadOrCreate('phoneSecret', () => generateRandomCode(32))
  const place = `/pushTokens/${pushToken.replace(/[.#$[\]/]/g, '-')}`
  await localStorageSetItemAsync('phone', JSON.stringify({place, secret}))
  // An earlier sign-out that the server hasn't received would end this registration.
  await localStorageDeleteItemAsync('leftPhone')
  await writeRegistration({place, secret}, {uid})
}

/**
 * Registers this phone again after its user has changed the password or e-mail address. Since that change, the server
 * ignores all older registrations.
 */
export async function repeatPushRegistration() {
  const [uid, phone] = [getUserID(), await loadRegistration<Registration>('phone')]
  if (phone) await writeRegistration(phone, {uid})
}

/**
 * Stops notifications to this phone until somebody signs in again. Without a connection, the sign-out is sent later,
 * even if the program was closed meanwhile.
 */
export async function unregisterPushToken() {
  const [uid, phone] = [getUserID(), await loadRegistration<Registration>('phone')]
  if (!phone || !uid) return
  await localStorageSetItemAsync('leftPhone', JSON.stringify({...phone, uid}))
  await retryUnregisterPushToken()
}

/** Sends a sign-out that the server may not have received yet. */
export async function retryUnregisterPushToken() {
  const registration = await loadRegistration<Registration & {uid: string}>('leftPhone')
  if (!registration) return
  // This is refused if another user has registered the phone meanwhile. Then there is nothing left to do.
  await writeRegistration(registration, {uid: registration.uid, isSignedOut: true}).catch(() => {})
  await localStorageDeleteItemAsync('leftPhone')
}

/** The id of this installation, shared by all users and apps. */
const fetchDeviceID = () => loadOrCreate('deviceID', () => newKey('devices'))

/**
 * Request options with the header that identifies this installation. The server counts wrong passcodes and passwords
 * per installation, so that one device can't lock out everybody in the same building.
 */
export async function deviceIDOptions() {
  const id = await fetchDeviceID().catch(() => null)
  return id ? {headers: {'X-Device-ID': id}} : {}
}

/** Registers this installation for the current app. */
export async function setDeviceData(fields: DeviceData) {
  const devices = ofMember('devices')
  const lastUsedAtTimestamp = new Date().toISOString()
  const deviceID = await fetchDeviceID()
  // Register the token before the device is listed: from then on admins can read the token, and could register it for
  // themselves. If this fails, the device is listed anyway.
  if (fields.pushToken) await registerPushToken(fields.pushToken).catch(() => {})
  await anytime.merge(`${devices}/${deviceID}`, {...fields, lastUsedAtTimestamp})
}
