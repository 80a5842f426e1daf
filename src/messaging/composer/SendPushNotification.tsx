import dayjs from 'dayjs'
import {outcomeOf} from '#/core/outcomes'
import type {ScreenProps} from '#/core/routes'
import {haptics} from '#/device/haptics'
import {isSchoolEnabledAndConnected} from '#/people/connectedSchool'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {useLive, useRead} from '#/ui/reading'
import {SendingScreen} from '#/ui/SendingScreen'
import {useAskBeforeLeaving} from '#/ui/useAskBeforeLeaving'
import {useRestorableDraft} from '#/ui/useRestorableDraft'
import {hasScheduledVersion} from '../scheduled'
import {deliver, notSentText, postSchoolAnnouncement} from './deliver'
import {NotificationForm} from './NotificationForm'
import {announcementText, hasUnsavedTexts, initialDraft, mayAnnounce, requestOf} from './notification'
import {senderPrivileges} from './senderPrivileges'
import {useRecipients} from './useRecipients'

/** Sends a notification now or later, and edits scheduled ones. */
export function SendPushNotification({navigation, route}: ScreenProps<'sendPushNotification'>) {
  const params = route?.params
  const scheduledEventID = params?.scheduledEventID ?? null
  const draftName = `notification ${scheduledEventID ?? ''}`
  const {draft, setDraft, isSent, isLate, send} = useRestorableDraft(draftName, () => initialDraft(params))
  const {notification, sendTime, isAnnouncement} = draft
  const recipients = useRecipients(draft)

  const {canText, canCall} = senderPrivileges()
  const canUsePhones = canText || canCall
  const account = useLive(show => (canUsePhones ? Database.subscribeToTextsAndCalls(show) : undefined), [canUsePhones])
  const school = useRead(isSchoolEnabledAndConnected, [])
  const isEdit = scheduledEventID !== null
  const events = useLive(show => (isEdit ? Database.subscribeToScheduledEvents(show) : undefined), [isEdit])
  const isGone =
    isEdit && events.value !== undefined && !hasScheduledVersion(events.value, scheduledEventID, Firebase.getUserID())
  useAskBeforeLeaving(!isSent && hasUnsavedTexts(notification, params?.originalNotification))

  const postAnnouncement = async () => {
    const isPosted = await postSchoolAnnouncement(notification.title ?? '', announcementText(notification))
    if (isPosted) setDraft(previous => ({...previous, isAnnouncement: false}))
  }

  const submit = () => {
    const announcement =
      isAnnouncement && mayAnnounce(draft, recipients.effectiveLimits) ? postAnnouncement() : undefined
    const request = requestOf(notification, recipients.audience, recipients.effectiveLimits)
    Analytics.logEvent('touch_sendPushNotification_send', {
      ...notification,
      audience: JSON.stringify(recipients.audience),
      scheduledSendTime: sendTime,
      scheduledEventID,
      sendAsWFAnnouncement: isAnnouncement,
    })
    Database.addTask('sendPushNotification', 'done').catch(() => {})
    const replacedEventID = isGone ? undefined : (scheduledEventID ?? undefined)
    const delivery = deliver(request, sendTime, draftName, replacedEventID)
    const finish = async () => {
      const {isDone} = await outcomeOf(delivery)
      // If the server refuses the notification, the form is shown again, but only after the request for the Wrenfield
      // announcement has ended. Before that, the announcement would still be selected in the form, and the next attempt
      // would post it again.
      if (!isDone) await announcement
      return delivery
    }
    void send(finish(), notSentText)
    // Confirms the tap. The outcome isn't known yet.
    haptics.success()
  }

  if (!isSent) {
    return (
      <NotificationForm
        title={isEdit ? 'Edit Notification' : 'Send Notification'}
        draft={draft}
        setDraft={setDraft}
        recipients={recipients}
        credits={account.value?.currentCredits ?? 0}
        isSchoolConnected={school.value ?? false}
        isGone={isGone}
        onSend={submit}
      />
    )
  }
  if (!sendTime) {
    return (
      <SendingScreen
        title="Sending Notification"
        isLate={isLate}
        text={`Over the next few minutes, your message will be sent to ${recipients.sentence}`}
        button={{text: 'View Delivery Status', onPress: () => navigation.replace('notificationHistory')}}
      />
    )
  }
  return (
    <SendingScreen
      title="Notification Scheduled"
      isLate={isLate}
      heading="Notification scheduled!"
      text={`On ${dayjs(sendTime).format('MMMM D [at] h:mm A')}, your message will be sent to ${recipients.sentence}`}
      button={{
        text: 'View Scheduled Notification',
        onPress: () => (isEdit ? navigation.goBack() : navigation.replace('scheduledNotifications')),
      }}
    />
  )
}
