import {parseStored} from '#/core/parseStored'
import {generateRandomCode} from '#/core/random'
import type {DeviceData} from '#/core/records'
import {localStorageDeleteItemAsync, localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'
import {ofMember} from './paths'
import {anytime, newKey, serverTimestamp} from './records'
import {getUserID} from './signIn'

/** A value that this installation has generated once and stored. */
async function savedOrNew(key: string, make: () => string) {
  const kept = await localStorageGetItemAsync(key)
  if (kept) return kept
  const made = make()
  await localStorageSetItemAsync(key, made)
  return made
}

/** Where the server looks up which user's notifications this phone shows. */
type Registration = {place: string; secret: string}

const loadRegistration = async <Kept extends Registration>(key: string) =>
  parseStored<Kept>(await localStorageGetItemAsync(key), ({place, secret}) => place && secret)

const writeRegistration = ({place, secret}: Registration, user: {uid?: string; isSignedOut?: true}) =>
  anytime.replace(place, {
    ...user,
    secret,
    proof: user.isSignedOut ? secret : `${secret}${user.uid}`,
    at: serverTimestamp(),
  })

/**
 * Admins can read their members' push tokens. So only the phone itself, which knows the secret, can register its token
 * for the next user.
 */
async function registerPushToken(pushToken: string) {
  const uid = getUserID()
  const secret = await savedOrNew('phoneSecret', () => generateRandomCode(32))
  const place = `/pushTokens/${pushToken.replace(/[.#$[\]/]/g, '-')}`
  await localStorageSetItemAsync('phone', JSON.stringify({place, secret}))
  await localStorageDeleteItemAsync('leftPhone')
  await writeRegistration({place, secret}, {uid})
}

/**
 * Changing the password or e-mail stops notifications to all phones of the account, except for the one that made the
 * change.
 */
export async function renewPushRegistration() {
  const [uid, phone] = [getUserID(), await loadRegistration<Registration>('phone')]
  if (phone) await writeRegistration(phone, {uid})
}

/**
 * Stops notifications to this phone until somebody signs in again. Without a connection, the next start of the app does
 * it.
 */
export async function unregisterPushToken() {
  const [uid, phone] = [getUserID(), await loadRegistration<Registration>('phone')]
  if (!phone || !uid) return
  await localStorageSetItemAsync('leftPhone', JSON.stringify({...phone, uid}))
  await retryUnregister()
}

export async function retryUnregister() {
  const left = await loadRegistration<Registration & {uid: string}>('leftPhone')
  if (!left) return
  // This is refused if another user has registered the phone meanwhile. Then there is nothing left to do.
  await writeRegistration(left, {uid: left.uid, isSignedOut: true}).catch(() => {})
  await localStorageDeleteItemAsync('leftPhone')
}

/** The id of this installation, shared by all users and apps. */
export const fetchDeviceID = () => savedOrNew('deviceID', () => newKey('devices'))

/** Registers this installation for the current app. */
export async function setDeviceData(fields: DeviceData) {
  const devices = ofMember('devices')
  const lastUsedAtTimestamp = new Date().toISOString()
  const deviceID = await fetchDeviceID()
  // First, since others can read the token once it is listed. The device is listed even if this fails.
  if (fields.pushToken) await registerPushToken(fields.pushToken).catch(() => {})
  await anytime.merge(`${devices}/${deviceID}`, {...fields, lastUsedAtTimestamp})
}
