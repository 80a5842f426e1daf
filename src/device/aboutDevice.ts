import {build} from '#build/build'
import {platformOS} from './platform'

/** What is known of this phone; nothing for an emulator, which is no member's device. */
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
