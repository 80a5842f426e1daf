import {pushNotificationState} from './pushNotificationState'

const phone = {pushToken: 'ExponentPushToken[1]'}

test.each([
  [{}, 'unregistered'],
  [{devices: {old: {}, phone}}, 'registered'],
  [phone, 'registered'],
  [{...phone, notifications: {preferences: {receivePushNotifications: false}}}, 'silenced'],
  // If a member has stored preferences, a missing preference counts as switched off.
  [{...phone, notifications: {preferences: {receiveEmailForAll: true}}}, 'silenced'],
  [{...phone, notifications: {preferences: {receivePushNotifications: true}}}, 'registered'],
])('%j is %s', (member, state) => expect(pushNotificationState(member)).toBe(state))
