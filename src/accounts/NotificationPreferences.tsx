import {useEffect, useRef} from 'react'
import type {DeliveryPreferences} from '#/core/records'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Checkbox} from '#/ui/Checkbox'
import {useLive, useRead} from '#/ui/reading'
import {ScreenContainer} from '#/ui/ScreenContainer'
import {SectionHeading} from '#/ui/SectionHeading'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'

const allPreferences: Required<DeliveryPreferences> = {
  receivePushNotifications: true,
  receiveEmailForAll: true,
  receiveTextMessages: true,
  receivePhoneCalls: true,
}

/** The ways in which the app's messages reach the member. Every change is saved at once. */
export function NotificationPreferences() {
  const preferences = useLive(show => Database.subscribeToNotificationPreferences(show), [])
  const member = useRead(() => Database.fetchAllUserData(), [])
  const {email, phoneNumber} = member.value ?? {}
  const {textMessagingEnabled, phoneCallsEnabled} = Rex.getConfig() ?? {}

  // Stores all preferences for members who have none yet. Otherwise the first change would store a single one, and the
  // platform's staff would see the missing ones as turned off. Tries only once: if the server refuses, the value
  // becomes null again, which would start the next attempt.
  const hasTried = useRef(false)
  useEffect(() => {
    if (preferences.value !== null || hasTried.current) return
    hasTried.current = true
    Database.initializeNotificationPreferences(allPreferences).catch(() => {})
  }, [preferences.value])

  const option = (flag: keyof DeliveryPreferences, text: string, isPossible = true) => (
    <Checkbox
      text={text}
      // Everything is on by default.
      checked={isPossible && preferences.value?.[flag] !== false}
      disabled={!isPossible}
      onChange={checked => {
        Analytics.logEvent('touch_notificationPreferences_togglePreference', {[flag]: checked})
        void save(Database.setNotificationPreferences({[flag]: checked}))
      }}
    />
  )
  const phone = phoneNumber ? `at ${phoneNumber}` : '(no phone number set)'

  return (
    <ScreenContainer title="Notification Preferences" wait={[preferences, member]}>
      <SectionHeading isFirst>Customize which notifications you receive</SectionHeading>
      <Text style={{marginBottom: 20}}>Note that you might miss important alerts if you turn off notifications.</Text>
      {option('receivePushNotifications', 'Receive push notifications')}
      {option('receiveEmailForAll', `Receive email notifications${email ? ` (${email})` : ''}`)}
      {textMessagingEnabled
        ? option('receiveTextMessages', `Receive text messages ${phone}`, Boolean(phoneNumber))
        : null}
      {phoneCallsEnabled ? option('receivePhoneCalls', `Receive phone calls ${phone}`, Boolean(phoneNumber)) : null}
    </ScreenContainer>
  )
}
