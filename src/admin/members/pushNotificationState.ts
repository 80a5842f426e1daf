import type {Member} from '#/core/records'

/** Whether push notifications reach a member's phone. */
export function pushNotificationState({notifications, devices, pushToken}: Member) {
  const preferences = notifications?.preferences
  if (preferences && preferences.receivePushNotifications !== true) return 'silenced'
  const isRegistered = pushToken || Object.values(devices ?? {}).some(device => device.pushToken)
  return isRegistered ? 'registered' : 'unregistered'
}
