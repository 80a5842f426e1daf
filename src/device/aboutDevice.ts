import {build} from '#build/build'
import {platformOS} from './platform'

/** Data about this device. Empty for emulators, since they aren't members' devices. */
export async function aboutDevice() {
  const phone = await import('expo-device')
  if (!phone.isDevice) return {}
  const {brand, deviceName, deviceYearClass, manufacturer, modelName, osName, osVersion} = phone
  return {
    brand,
    deviceName,
    deviceYearClass,
    manufacturer,
    modelName,
    osName,
    osVersion,
    platformOS,
    standaloneAppSlug: build.slug,
  }
}
