import {generateRandomCode} from '#/core/chance'
import {recalled} from '#/core/recalled'
import type {DeviceData} from '#/core/records'
import {localStorageDeleteItemAsync, localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'
import {ofMember} from './paths'
import {anytime, newKey, timeOfWriting} from './records'
import {getUserID} from './signIn'

/** What this installation once made for itself. */
async function keptItem(key: string, make: () => string) {
  const kept = await localStorageGetItemAsync(key)
  if (kept) return kept
  const made = make()
  await localStorageSetItemAsync(key, made)
  return made
}

/** Where the server looks up whose messages this phone shows. */
type Phone = {place: string; secret: string}

const recall = async <Kept extends Phone>(key: string) =>
  recalled<Kept>(await localStorageGetItemAsync(key), ({place, secret}) => place && secret)

const tell = ({place, secret}: Phone, user: {uid?: string; isSignedOut?: true}) =>
  anytime.replace(place, {
    ...user,
    secret,
    proof: user.isSignedOut ? secret : `${secret}${user.uid}`,
    at: timeOfWriting(),
  })

/** Admins can read their members' push tokens: only the phone itself, by its secret, passes its own on to the next person. */
async function takeOverPhone(pushToken: string) {
  const uid = getUserID()
  const secret = await keptItem('phoneSecret', () => generateRandomCode(32))
  const place = `/pushTokens/${pushToken.replace(/[.#$[\]/]/g, '-')}`
  await localStorageSetItemAsync('phone', JSON.stringify({place, secret}))
  await localStorageDeleteItemAsync('leftPhone')
  await tell({place, secret}, {uid})
}

/** A new password or address silences all phones of that account but the one it was changed on. */
export async function keepPhone() {
  const [uid, phone] = [getUserID(), await recall<Phone>('phone')]
  if (phone) await tell(phone, {uid})
}

/** Until somebody signs in again, nobody's messages come to this phone. Without a connection, the next start tells of it. */
export async function leavePhone() {
  const [uid, phone] = [getUserID(), await recall<Phone>('phone')]
  if (!phone || !uid) return
  await localStorageSetItemAsync('leftPhone', JSON.stringify({...phone, uid}))
  await tellOfLeftPhone()
}

export async function tellOfLeftPhone() {
  const left = await recall<Phone & {uid: string}>('leftPhone')
  if (!left) return
  // This is refused when somebody else uses the phone by now, and then nothing is left to tell.
  await tell(left, {uid: left.uid, isSignedOut: true}).catch(() => {})
  await localStorageDeleteItemAsync('leftPhone')
}

/** The one key of this installation, whoever uses it and in whichever app. */
export const fetchDeviceID = () => keptItem('deviceID', () => newKey('devices'))

/** Registers this installation. */
export async function setDeviceData(fields: DeviceData) {
  const devices = ofMember('devices')
  const lastUsedAtTimestamp = new Date().toISOString()
  const deviceID = await fetchDeviceID()
  // First, since others can read the token once it is listed. A phone that can't prove itself is listed all the same.
  if (fields.pushToken) await takeOverPhone(fields.pushToken).catch(() => {})
  await anytime.merge(`${devices}/${deviceID}`, {...fields, lastUsedAtTimestamp})
}
