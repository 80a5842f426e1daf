import {useEffect, useMemo, useState} from 'react'
import {StyleSheet} from 'react-native'
import type {ScreenProps} from '#/core/routes'
import {useIsForeground} from '#/device/useIsForeground'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {useDialog} from '#/ui/AlertModal'
import {HelpText} from '#/ui/HelpText'
import {ListScreen} from '#/ui/ListScreen'
import {NavBarButton} from '#/ui/NavBarButton'
import {useLive} from '#/ui/reading'
import {save} from '#/ui/save'
import {useLayoutShiftGuard} from '#/ui/useLayoutShiftGuard'
import {EmptyInbox} from './EmptyInbox'
import {InboxRow} from './InboxRow'
import {InboxTop} from './InboxTop'
import {chooseItems, entryItem, type Filter, type InboxItem, newestFirst} from './inboxItems'
import {useChatPermission} from './useChatPermission'
import {useChildActivity} from './useChildActivity'
import {useFeeds} from './useFeeds'
import {WriteMenu} from './WriteMenu'

/** The inbox: notifications, chats, feeds, and the activity of the member's children. */
export function Notifications({navigation, route}: ScreenProps<'notifications'>) {
  const showDialog = useDialog()
  const {adminPrivileges, onUpdatePortal} = route?.params ?? {}
  const entries = useLive(show => Database.subscribeToUserNotifications(show), [])
  const unlessRowsMoved = useLayoutShiftGuard((entries.value ?? []).map(keyOf).join())
  const isForeground = useIsForeground()
  const feeds = useFeeds(entries.value)
  const childActivity = useChildActivity()
  const chatPermission = useChatPermission()

  const [phrase, setPhrase] = useState('')
  const [filter, setFilter] = useState<Filter>('important')
  const [isDeleting, setIsDeleting] = useState(false)

  useEffect(() => {
    // Only clears the badges of the home screen and of the app's icon. Each message stays marked as new until the
    // member opens it.
    if (entries.value && isForeground) Database.markUserNotificationsAsOpened().catch(() => {})
    if (entries.value?.length === 0) setIsDeleting(false)
  }, [entries.value, isForeground])

  const items = useMemo(
    () => newestFirst(feeds.items, (entries.value ?? []).map(entryItem), childActivity.items),
    [feeds.items, entries.value, childActivity.items],
  )
  // The inbox also waits for the rows of feeds and children. Otherwise, they would appear later and move the other rows
  // while the user taps them. `isAwaited` becomes false after a few seconds, even if these rows are still loading.
  const otherRows = {isLoading: feeds.isAwaited || childActivity.isAwaited, refetch: async () => {}}
  const isReady = entries.value && !otherRows.isLoading

  const toggleDeleting = () => {
    Analytics.logEvent(isDeleting ? 'touch_notifications_doneDeleting' : 'touch_notifications_startDeleting')
    setIsDeleting(!isDeleting)
  }

  const open = ({title = '', entry, feed, activity}: InboxItem) => {
    if (feed) {
      const {key, txtName, icon, restrictedToFeedSubscribers, allowedAccountTypes} = feed.portal
      const portal = {navName: key, txtName, icon, restrictedToFeedSubscribers, allowedAccountTypes}
      navigation.push('activityFeed', {...portal, portalType: 'activityFeed', onUpdatePortal})
    } else if (activity) {
      Analytics.logEvent('touch_notifications_viewChildActivity', {childID: activity.child.id})
      navigation.push('wfActivityFeed', {childActivity: activity.posts, childName: title})
    } else {
      // The list shows the message as read at once, even if the message itself takes long to load.
      Database.markUserNotificationAsOpened(entry.key).catch(() => {})
      navigation.push('notificationDetails', {notification: entry})
    }
  }

  const remove = (key: string) => {
    Analytics.logEvent('touch_notifications_deleteNotification')
    void save(Database.deleteUserNotification(key), {
      errorMessage: "We couldn't delete that message. Please try again.",
    })
  }
  const removeAll = () => {
    Analytics.logEvent('touch_notifications_deleteAllNotifications')
    void save(Database.deleteAllUserNotifications(), {errorMessage: "We couldn't clear your inbox. Please try again."})
  }
  const askToRemoveAll = () => {
    Analytics.logEvent('touch_notifications_pressedDeleteAllMessages')
    showDialog({
      title: '✋ Are you sure?',
      message: 'This will permanently delete all your notifications.',
      cancel: {text: 'Cancel'},
      confirm: {text: 'Permanently Delete All', color: Glob.get('dangerRed'), onPress: removeAll},
    })
  }

  return (
    <ListScreen
      title="Messages"
      RightButton={
        isReady && items.length > 0 ? (
          <NavBarButton
            data={{icon: isDeleting ? 'check' : 'delete'}}
            label={isDeleting ? 'Done deleting' : 'Delete messages'}
            onPress={toggleDeleting}
          />
        ) : undefined
      }
      wait={[entries, otherRows]}
      rows={chooseItems(items, {phrase, filter, isDeleting})}
      rowKey={keyOf}
      renderRow={item => (
        <InboxRow
          item={item}
          isDeleting={isDeleting}
          onOpen={() => open(item)}
          onDelete={unlessRowsMoved(() => remove(item.key))}
        />
      )}
      top={
        <>
          {items.length > 0 ? (
            <InboxTop
              filter={filter}
              onFilter={setFilter}
              onSearch={setPhrase}
              isLoadingActivity={childActivity.isLoading}
              isDeleting={isDeleting}
              onDone={toggleDeleting}
              onDeleteAll={askToRemoveAll}
            />
          ) : null}
          {childActivity.refusal ? <HelpText noteStyle text={childActivity.refusal} style={styles.note} /> : null}
        </>
      }
      emptyView={items.length > 0 ? undefined : <EmptyInbox />}
      footer={isReady ? <WriteMenu privileges={adminPrivileges || []} chatPermission={chatPermission} /> : undefined}
      style={styles.rows}
    />
  )
}

const keyOf = ({key}: {key: string}) => key

const styles = StyleSheet.create({
  // Without this padding, the round button of `WriteMenu` would cover the last row.
  rows: {paddingBottom: 140},
  note: {marginHorizontal: 16},
})
