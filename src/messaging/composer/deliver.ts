import type {PushNotificationRequest} from '#/core/records'
import {Database} from '#/services/Database'
import {save} from '#/ui/save'

const failed = "We couldn't send that. Please try again."

/** Sends it now or later. Who changes a scheduled notification also hears that the earlier version still stands. */
export async function deliver(request: PushNotificationRequest, sendTime: Date | null, isChange: boolean) {
  const sending = sendTime
    ? Database.schedulePushNotification(request, sendTime)
    : Database.sendPushNotification(request)
  const reply = await sending.catch(() => ({success: false, message: undefined}))
  if (reply.success !== false) return reply
  const {message = failed} = reply
  return {success: false, message: isChange ? `${message} The earlier version stays scheduled.` : message}
}

/** Tells the connected school too. What went wrong with that says nothing of the notification itself. */
export const announce = (title: string, body: string) =>
  save(
    Database.wfPostAnnouncement(title, body).then(reply => reply?.success !== false),
    {sentence: "We couldn't post this as a Wrenfield announcement."},
  )

/** Takes back the version that a new one replaces. Nobody may hold both for one. */
export const withdraw = (scheduledEventID: string) =>
  save(
    Database.deleteScheduledEvent(scheduledEventID).then(({success}) => success !== false),
    {
      sentence:
        "Your new version is accepted, but we couldn't delete the earlier one, so both will go out. You'll find them among the scheduled notifications.",
    },
  )
