import type {PushNotificationRequest} from '#/core/records'
import {Database} from '#/services/Database'
import {save} from '#/ui/save'

export const notSentText = "We couldn't send that. Please try again."

/**
 * Sends or schedules the notification. With `replacedEventID`, it replaces an earlier scheduled version. If the server
 * refuses that and the earlier version is still scheduled, the message for the user says so. `draftName` makes sure
 * that this notification is sent only once, if the user retries after a lost response.
 */
export async function deliver(
  request: PushNotificationRequest,
  sendTime: Date | null,
  draftName: string,
  replacedEventID?: string,
) {
  // `null` as the scheduler stands for the signed-in user.
  const reply = await (sendTime
    ? Database.schedulePushNotification(request, sendTime, null, replacedEventID, draftName)
    : Database.sendPushNotification(request, replacedEventID, draftName))
  if (reply.success !== false || !replacedEventID) return reply
  if (!(await Database.isStillScheduled(replacedEventID).catch(() => false))) return reply
  return {success: false, message: `${reply.message || notSentText} The earlier version stays scheduled.`}
}

/**
 * Posts the notification as an announcement of the connected school. A failure here doesn't affect the notification
 * itself.
 */
export const postSchoolAnnouncement = (title: string, body: string) =>
  save(
    Database.wfPostAnnouncement(title, body).then(reply => reply?.success !== false),
    {errorMessage: "We couldn't post this as a Wrenfield announcement."},
  )
