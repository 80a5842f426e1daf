import {ActivityIndicator, StyleSheet, View} from 'react-native'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {palette} from '#/ui/palette'
import {useLive} from '#/ui/reading'
import {OnOff} from '#/ui/SegmentedControl'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {TitledCard} from '#/ui/TitledCard'
import {useBusy} from '#/ui/useBusy'

/** Type and id of a scheduled event. As long as the app has it, members are notified of the school's announcements. */
const listenerKey = Glob.get('wfAnnouncementListenerEventKey')

/**
 * Shown while the app is connected to its school. Here admins choose whether members are notified of the school's
 * announcements.
 */
export function Connected() {
  const events = useLive(Database.subscribeToScheduledEvents, [])
  const isOn = Object.values(events.value ?? {}).some(({type}) => type === listenerKey)
  const toggle = useBusy(() =>
    save(isOn ? Database.deleteScheduledEvent(listenerKey) : Database.wfEnableAnnouncementListener()),
  )
  return (
    <>
      <TitledCard title="Your app is linked with Wrenfield" icon={<Check />}>
        <Text style={styles.text}>
          You've unlocked all the benefits of the Wrenfield + Vantilo bundle, including single sign-on, data syncing,
          and more! New functionality is continuously released.
        </Text>
      </TitledCard>
      <TitledCard title="Automatic Notifications" icon={<Badge isOn={isOn} />} wait={events}>
        <Text style={styles.text}>
          {isOn ? 'Your' : 'If enabled, your'} app will automatically send a push notification to all members whenever a
          school-wide announcement is posted in Wrenfield.
        </Text>
        <View style={styles.switch}>
          {toggle.isBusy ? (
            <ActivityIndicator color="gray" accessibilityLabel="Saving" />
          ) : (
            <OnOff
              label="Automatic Notifications"
              isOn={isOn}
              onChange={newValue => {
                if (newValue !== isOn) toggle.run()
              }}
            />
          )}
        </View>
      </TitledCard>
    </>
  )
}

const Check = () => (
  <View style={styles.check}>
    <Text style={styles.checkMark}>✓</Text>
  </View>
)

const Badge = ({isOn}: {isOn: boolean}) => (
  <View style={[styles.badge, {backgroundColor: isOn ? '#DDF6E6' : '#EEEEEE'}]}>
    <Text style={[styles.badgeText, {color: isOn ? '#14632F' : palette.textSecondary}]}>
      {isOn ? 'Enabled' : 'Disabled'}
    </Text>
  </View>
)

const styles = StyleSheet.create({
  text: {fontSize: 16, lineHeight: 23, color: palette.textBody},
  switch: {minHeight: 36, alignItems: 'flex-end', justifyContent: 'center'},
  check: {
    width: 36,
    height: 36,
    borderRadius: 18,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#1E8E4E',
  },
  checkMark: {fontSize: 20, fontWeight: 'bold', color: 'white'},
  badge: {paddingHorizontal: 10, paddingVertical: 4, borderRadius: 12},
  badgeText: {fontSize: 13, fontWeight: '600'},
})
