import type {PushNotificationRequest} from '#/core/records'
import {Database} from '#/services/Database'
import {save} from '#/ui/save'

export const notSent = "We couldn't send that. Please try again."

/**
 * Sends or schedules the notification. It replaces the scheduled version `changedEventID`, which may still exist after
 * a refusal.
 */
export async function deliver(request: PushNotificationRequest, sendTime: Date | null, changedEventID?: string) {
  const once = `notification ${changedEventID ?? ''}`
  const reply = await (sendTime
    ? Database.schedulePushNotification(request, sendTime, null, changedEventID, once)
    : Database.sendPushNotification(request, changedEventID, once))
  if (reply.success !== false || !changedEventID) return reply
  if (!(await Database.isStillScheduled(changedEventID).catch(() => false))) return reply
  return {success: false, message: `${reply.message || notSent} The earlier version stays scheduled.`}
}

/**
 * Posts the notification as an announcement of the connected school. A failure here doesn't affect the notification
 * itself.
 */
export const announce = (title: string, body: string) =>
  save(
    Database.wfPostAnnouncement(title, body).then(reply => reply?.success !== false),
    {sentence: "We couldn't post this as a Wrenfield announcement."},
  )
