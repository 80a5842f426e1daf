import {generateRandomCode} from '#/core/chance'
import type {DeviceData} from '#/core/records'
import {localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'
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
let phone: {place: string; secret: string} | undefined

/** Members can read each other's push tokens: only the phone itself, by its secret, passes its own on to the next person. */
async function takeOverPhone(pushToken: string) {
  const uid = getUserID()
  const secret = await keptItem('phoneSecret', () => generateRandomCode(32))
  phone = {place: `/pushTokens/${pushToken.replace(/[.#$[\]/]/g, '-')}`, secret}
  await keepPhone(uid)
}

async function tellOfPhone(user: {uid?: string; isSignedOut?: true}) {
  if (phone) await anytime.replace(phone.place, {...user, secret: phone.secret, at: timeOfWriting()})
}

/** A new password or address silences all phones of that account but the one it was changed on. */
export const keepPhone = (uid = getUserID()) => tellOfPhone({uid})

/** Until somebody signs in again, nobody's messages come to this phone. */
export const leavePhone = () => tellOfPhone({uid: getUserID(), isSignedOut: true})

/** The one key of this installation, whoever uses it and in whichever app. */
export const fetchDeviceID = () => keptItem('deviceID', () => newKey('devices'))

/** Registers this installation. */
export async function setDeviceData(fields: DeviceData) {
  const devices = ofMember('devices')
  const lastUsedAtTimestamp = new Date().toISOString()
  const deviceID = await fetchDeviceID()
  // Before others can see the token. A phone that can't prove itself is listed all the same.
  if (fields.pushToken) await takeOverPhone(fields.pushToken).catch(() => {})
  await anytime.merge(`${devices}/${deviceID}`, {...fields, lastUsedAtTimestamp})
}
