import {StyleSheet, View} from 'react-native'
import type {DeliveryPreferences, DeviceData, Member} from '#/core/records'
import {Database} from '#/services/Database'
import {Multiselect} from '#/ui/Multiselect'
import {Text} from '#/ui/Text'
import {TouchableLink} from '#/ui/TouchableLink'
import {useNavigation} from '#/ui/useNavigation'
import {build} from '#build/build'
import {FramedButton} from './FramedButton'
import type {Change, Edit} from './useEditedMember'

type Props = {
  user: Member
  edit: Edit
  isEditable: boolean
  onAllowEditing: () => void
}

const preferenceNames: {[Key in keyof Required<DeliveryPreferences>]: string} = {
  receiveEmailForAll: 'Receive emails',
  receivePushNotifications: 'Receive push notifications',
  receiveTextMessages: 'Receive text messages',
  receivePhoneCalls: 'Receive phone calls',
}
const preferenceKeys = Object.keys(preferenceNames) as (keyof DeliveryPreferences)[]

/** Details for the platform's staff, who support the members of every app. */
export function StaffPanel({user, edit, isEditable, onAllowEditing}: Props) {
  const navigation = useNavigation()
  const {uid, devices, pushToken, notifications} = user
  const preferences = notifications?.preferences

  const setPreferences = (newPreferences: DeliveryPreferences, options: Omit<Change, 'fields'>) =>
    edit({fields: {notifications: {...notifications, preferences: newPreferences}}, ...options})
  const toggle = (preferenceId: keyof DeliveryPreferences, active: boolean) => {
    const {[preferenceId]: _, ...others} = preferences ?? {}
    setPreferences(active ? {...others, [preferenceId]: true} : others, {
      store: (...member) => Database.setNotificationPreferences({[preferenceId]: active}, ...member),
      event: 'touch_manageUser_toggleNotificationPreference',
      details: {preferenceId, active},
    })
  }
  const setAll = () => {
    const all = Object.fromEntries(preferenceKeys.map(key => [key, true]))
    setPreferences(all, {store: (...member) => Database.initializeNotificationPreferences(all, ...member)})
  }

  return (
    <View style={styles.panel}>
      <Text>🕶 Top Secret! Everything in this box is only visible to super admins:</Text>
      {uid ? (
        <>
          <TouchableLink type="web" text="📈 Amplitude Link" link={`${build.analyticsMemberURL}/${uid}`} />
          <FramedButton text="App Progress" onPress={() => navigation.push('tutorial', {userID: uid})} />
        </>
      ) : null}
      {isEditable ? null : <FramedButton text="Edit This Member" onPress={onAllowEditing} />}

      <Text style={styles.title}>Devices:</Text>
      {devices ? (
        Object.entries(devices).map(([key, device]) => <DeviceCard key={key} device={device} />)
      ) : (
        <Text>(None tracked yet)</Text>
      )}

      <Text style={styles.title}>Notification Preferences:</Text>
      {preferences ? (
        <Multiselect
          items={preferenceKeys.map(key => ({key, value: preferences[key], text: preferenceNames[key]}))}
          onToggle={(key, active) => toggle(key as keyof DeliveryPreferences, active)}
        />
      ) : (
        <FramedButton text="Set Preferences" onPress={setAll} />
      )}

      <Text style={styles.title}>Legacy Push Token:</Text>
      <Text>{pushToken || '(None)'}</Text>
    </View>
  )
}

const tints: Record<string, string | undefined> = {ios: 'silver', web: 'lightblue', android: 'lightgreen'}

const DeviceCard = ({device}: {device: DeviceData}) => (
  <View style={[styles.device, {backgroundColor: tints[device.platformOS ?? ''] ?? 'pink'}]}>
    {Object.entries(device).map(([name, value]) => (
      <Text key={name}>
        {name}: {String(value)}
      </Text>
    ))}
  </View>
)

const styles = StyleSheet.create({
  panel: {marginTop: 40, padding: 16, borderRadius: 12, backgroundColor: '#eee', gap: 8},
  title: {marginTop: 12, fontWeight: 'bold'},
  device: {padding: 10, borderRadius: 8},
})
