import type {DeviceData} from '#/core/records'
import {localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'
import {ofMember} from './paths'
import {merge, newKey} from './records'

/** The one key of this installation, whoever uses it and in whichever app. */
export async function fetchDeviceID() {
  const kept = await localStorageGetItemAsync('deviceID')
  const deviceID = kept || newKey('devices')
  if (!kept) await localStorageSetItemAsync('deviceID', deviceID)
  return deviceID
}

/** Registers this installation. */
export async function setDeviceData(fields: DeviceData) {
  const devices = ofMember('devices')
  const lastUsedAtTimestamp = new Date().toISOString()
  const deviceID = await fetchDeviceID()
  await merge(`${devices}/${deviceID}`, {...fields, lastUsedAtTimestamp})
}
