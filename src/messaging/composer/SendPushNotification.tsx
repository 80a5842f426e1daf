import dayjs from 'dayjs'
import {outcomeOf} from '#/core/outcomes'
import type {ScreenProps} from '#/core/routes'
import {haptics} from '#/device/haptics'
import {hasSchool} from '#/people/connectedSchool'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {useLive, useRead} from '#/ui/reading'
import {SendingScreen} from '#/ui/SendingScreen'
import {useAskBeforeLeaving} from '#/ui/useAskBeforeLeaving'
import {useOptimisticDraft} from '#/ui/useOptimisticDraft'
import {isStillPlanned} from '../scheduled'
import {announce, deliver, notSent} from './deliver'
import {NotificationForm} from './NotificationForm'
import {announcementOf, firstDraft, hasOtherTexts, mayAnnounce, requestOf} from './notification'
import {senderPrivileges} from './senderPrivileges'
import {useRecipients} from './useRecipients'

/** Sends a notification now or later, and edits scheduled ones. */
export function SendPushNotification({navigation, route}: ScreenProps<'sendPushNotification'>) {
  const params = route?.params
  const scheduledEventID = params?.scheduledEventID ?? null
  const {draft, setDraft, isSent, isLate, send} = useOptimisticDraft(`notification ${scheduledEventID ?? ''}`, () =>
    firstDraft(params),
  )
  const {notification, sendTime, isAnnouncement} = draft
  const recipients = useRecipients(draft)

  const {texts, calls} = senderPrivileges()
  const usesPhones = texts || calls
  const account = useLive(show => (usesPhones ? Database.subscribeToTextsAndCalls(show) : undefined), [usesPhones])
  const school = useRead(hasSchool, [])
  const isChange = scheduledEventID !== null
  const events = useLive(show => (isChange ? Database.subscribeToScheduledEvents(show) : undefined), [isChange])
  const isGone =
    isChange && events.value !== undefined && !isStillPlanned(events.value, scheduledEventID, Firebase.getUserID())
  useAskBeforeLeaving(!isSent && hasOtherTexts(notification, params?.originalNotification))

  const postAnnouncement = async () => {
    const isPosted = await announce(notification.title ?? '', announcementOf(notification))
    if (isPosted) setDraft(now => ({...now, isAnnouncement: false}))
  }

  const submit = () => {
    const announcing = isAnnouncement && mayAnnounce(draft, recipients.limits) ? postAnnouncement() : undefined
    const request = requestOf(notification, recipients.audience, recipients.limits)
    Analytics.logEvent('touch_sendPushNotification_send', {
      ...notification,
      audience: JSON.stringify(recipients.audience),
      scheduledSendTime: sendTime,
      scheduledEventID,
      sendAsWFAnnouncement: isAnnouncement,
    })
    Database.addTask('sendPushNotification', 'done').catch(() => {})
    const delivery = deliver(request, sendTime, isGone ? undefined : (scheduledEventID ?? undefined))
    const finish = async () => {
      const {isDone} = await outcomeOf(delivery)
      // After a refusal, the form must not return before the school's announcement has finished, or the next attempt
      // would post it twice.
      if (!isDone) await announcing
      return delivery
    }
    void send(finish(), notSent)
    haptics.success()
  }

  if (!isSent) {
    return (
      <NotificationForm
        title={isChange ? 'Edit Notification' : 'Send Notification'}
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
        onPress: () => (isChange ? navigation.goBack() : navigation.replace('scheduledNotifications')),
      }}
    />
  )
}
