import type {DeviceData} from '#/core/records'
import {localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'
import {ofMember} from './paths'
import {merge, newKey} from './records'

/** Registers this installation: it has one key, whoever uses it and in whichever app. */
export async function setDeviceData(fields: DeviceData) {
  const devices = ofMember('devices')
  const lastUsedAtTimestamp = new Date().toISOString()
  const kept = await localStorageGetItemAsync('deviceID')
  const deviceID = kept || newKey(devices)
  if (!kept) await localStorageSetItemAsync('deviceID', deviceID)
  await merge(`${devices}/${deviceID}`, {...fields, lastUsedAtTimestamp})
}
