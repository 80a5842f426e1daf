import {useState} from 'react'
import {StyleSheet, View} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {pluralize} from '#/core/text'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {useDialog} from '#/ui/AlertModal'
import {HelpText} from '#/ui/HelpText'
import {Icon} from '#/ui/icons/Icon'
import {ListScreen} from '#/ui/ListScreen'
import {PostSkeleton} from '#/ui/PostSkeleton'
import {palette} from '#/ui/palette'
import {useLive} from '#/ui/reading'
import {save} from '#/ui/save'
import {Text} from '#/ui/Text'
import {useLayoutShiftGuard} from '#/ui/useLayoutShiftGuard'
import {AudienceCriteria} from './AudienceCriteria'
import {ScheduledCard} from './ScheduledCard'
import {listScheduledNotifications, type ScheduledNotification} from './scheduled'
import {useAudienceNames} from './useAudienceNames'

const keyOf = ({eventID}: ScheduledNotification) => eventID
const idsIn = (list?: string[]) => (Array.isArray(list) ? list : [])

/** Lists the notifications that are scheduled for later. They can still be changed or deleted. */
export function ScheduledNotifications({navigation}: ScreenProps<'scheduledNotifications'>) {
  const showDialog = useDialog()
  const events = useLive(show => Database.subscribeToScheduledEvents(show), [])
  const [deletedIDs, setDeletedIDs] = useState<string[]>([])

  const rows = listScheduledNotifications(events.value)
  // Rows move when a notification is sent, or when another admin changes one. Taps right after that are ignored, since
  // they may hit the wrong row.
  const unlessRowsMoved = useLayoutShiftGuard(rows.map(keyOf).join())
  const names = useAudienceNames(rows.flatMap(({notification}) => idsIn(notification?.audience?.users)))
  const log = (action: string, {eventID, notification, timestamp}: ScheduledNotification) =>
    Analytics.logEvent(`touch_scheduledNotifications_${action}`, {eventID, notification, timestamp})

  const showRecipients = (event: ScheduledNotification) => {
    log('viewRecipients', event)
    const {groups, accountTypes, users, invitationStatus} = event.notification?.audience ?? {}
    const ids = {groups: idsIn(groups), accountTypes: idsIn(accountTypes), users: idsIn(users), invitationStatus}
    showDialog({
      title: 'Notification Recipients',
      message: (
        <AudienceCriteria
          intro="This notification will be sent to members who meet these criteria:"
          ids={ids}
          names={names}
          usersOverrideOtherCriteria
        />
      ),
    })
  }
  const edit = (event: ScheduledNotification) => {
    log('editNotification', event)
    const {notification, timestamp, eventID} = event
    navigation.navigate('sendPushNotification', {
      originalNotification: notification,
      scheduledTime: timestamp ? new Date(timestamp) : null,
      scheduledEventID: eventID,
    })
  }
  const remove = async (eventID: string) => {
    setDeletedIDs(previous => [...previous, eventID])
    const isDeleted = await save(Database.deleteScheduledEvent(eventID), {
      errorMessage: "We couldn't delete this notification. Please try again.",
      undo: () => setDeletedIDs(previous => previous.filter(id => id !== eventID)),
    })
    if (!isDeleted) return
    Analytics.logEvent('action_scheduledNotifications_deletedNotification')
  }
  const askToDelete = (event: ScheduledNotification) => {
    log('deleteNotification', event)
    showDialog({
      title: 'Delete Notification?',
      message: 'Are you sure you want to delete this scheduled notification?',
      // `cancel` only means the left button.
      cancel: {text: '💥 Delete', onPress: () => void remove(event.eventID)},
      confirm: {text: 'Cancel'},
    })
  }

  return (
    <ListScreen
      title="Scheduled Notifications"
      wait={events}
      style={styles.list}
      top={
        rows.length > 0 ? (
          <HelpText
            noteStyle
            text={`There are ${pluralize(rows.length, 'notification')} that are scheduled to be sent. You can view, edit, or delete them.`}
          />
        ) : undefined
      }
      rows={rows}
      rowKey={keyOf}
      renderRow={(event: ScheduledNotification) =>
        deletedIDs.includes(event.eventID) ? (
          <PostSkeleton />
        ) : (
          <ScheduledCard
            event={event}
            onViewRecipients={() => showRecipients(event)}
            onEdit={unlessRowsMoved(() => edit(event))}
            onDelete={unlessRowsMoved(() => askToDelete(event))}
          />
        )
      }
      emptyView={
        <View style={styles.empty}>
          <Icon set="MaterialCommunityIcons" name="calendar-blank-outline" size={60} color="gray" />
          <Text style={styles.title}>No scheduled notifications</Text>
          <Text style={styles.text}>When you schedule messages to be sent later, they'll appear here.</Text>
        </View>
      }
    />
  )
}

const styles = StyleSheet.create({
  list: {width: Glob.get('dimensions').width, alignSelf: 'center', paddingHorizontal: 16, paddingTop: 10},
  empty: {alignItems: 'center', marginTop: 80, gap: 8},
  title: {fontSize: 18, fontWeight: 'bold', color: palette.textBody},
  text: {fontSize: 16, textAlign: 'center', color: Glob.get('gray')},
})
