import type {AppMetadata} from '#/core/records'
import {platform} from '../../builds/settings.ts'
import {logError, processEach, roundRobin} from '../backgroundJobs.ts'
import {RefusedError, read, readAll} from '../records.ts'
import {idIn, limitTotalSize, mapIn, maybeIDIn, textIn} from './body.ts'
import type {Endpoints, ServerContext} from './contract.ts'
import {senderName} from './emails.ts'
import {combineChanges, newInboxEntry, sendPush} from './inbox.ts'
import {checkedRecipients, notificationFrom, notify} from './notifications.ts'
import {announcementListener} from './partner/announcements.ts'
import {
  hasPrivilege,
  isStaff,
  memberOf,
  membersOf,
  mustBeMemberOrStaff,
  mustHavePrivilege,
  type SignedInCall,
} from './privileges.ts'
import {
  eventPath,
  mustBeAllowedToChangeEvent,
  removalOfReplacedNotification,
  type ScheduledEvent,
} from './scheduledEvents.ts'
import {welcomeMessageOnce} from './welcomeMessages.ts'

/**
 * The sender and the notification of a new event. The sender is the caller, with one exception: people who have just
 * created an app can schedule welcome messages to themselves. The sender of these messages is the help contact, the
 * staff member who answers creators' questions.
 */
function newEvent(call: SignedInCall<'notification' | 'schedulerUserID'>) {
  const notification = mapIn(call, 'notification')
  const helpContact = maybeIDIn(call, 'schedulerUserID')
  if (helpContact && Object.values(platform.helpContactUserID).includes(helpContact)) {
    const welcome = mustBeMemberOrStaff(call) && welcomeMessageOnce(call, notification)
    if (welcome) return {...welcome, schedulerUserID: helpContact}
  }
  // Throws if the caller may not send this notification.
  checkedRecipients(call, call.appID, call.caller, notificationFrom(notification))
  // Unknown fields are stored, too, and every admin loads them. The audience may be longer, since it can list many
  // members.
  limitTotalSize({...notification, audience: null}, 30_000)
  return {schedulerUserID: call.caller.uid, notification}
}

export const scheduling = {
  'create-scheduled-notification'(call) {
    const time = new Date(textIn(call, 'timestamp'))
    if (Number.isNaN(time.getTime())) throw new RefusedError('This isn’t a valid time.')
    const replaces = maybeIDIn(call, 'replacedEventID') ?? null
    const event = {type: 'notification', timestamp: time.toISOString(), replaces, ...newEvent(call)}
    // The member already has this welcome message, or it is scheduled.
    if (!event.notification) return
    call.records.update({...removalOfReplacedNotification(call), [eventPath(call.appID, call.records.newKey())]: event})
  },

  'delete-scheduled-event'(call) {
    const {appID} = call
    const eventID = idIn(call, 'eventID')
    // The only event that isn't a notification: it exists while members are notified of their school's announcements.
    if (eventID === announcementListener) mustHavePrivilege(call, 'ManageUsers')
    else mustBeAllowedToChangeEvent(call, eventID, 'delete')
    if (!call.records.get(eventPath(appID, eventID))) {
      return {success: true, message: 'It has gone out already, or somebody else changed or deleted it.'}
    }
    call.records.update({[eventPath(appID, eventID)]: null})
  },

  'delete-all-scheduled-notifications'(call) {
    const {records, caller, appID} = call
    const {creator} = read<AppMetadata>(records, `/appsMetadata/${appID}`) ?? {}
    const isOwner = creator === caller.uid && memberOf(records, appID, caller.uid)
    if (!isOwner && !caller.staff) throw new RefusedError('Only the owner of this app can do that.')
    const events = readAll<ScheduledEvent>(records, `/scheduledEvents/${appID}`)
    const notifications = Object.keys(events).filter(id => events[id]?.type === 'notification')
    records.update(Object.fromEntries(notifications.map(id => [eventPath(appID, id), null])))
  },
} satisfies Endpoints

type DueEvent = {appID: string; id: string; event: ScheduledEvent}

/**
 * Maximum delay of a notification, in ms. If the server was down for longer, the notification may be outdated. Then it
 * isn't sent, and its author and the admins are notified.
 */
const maxLateness = 2 * 3600_000

function notifyMembers(context: ServerContext, appID: string, uids: string[], title: string, body: string) {
  const {records, now} = context
  const entry = {title, body, timestamp: now().toISOString()}
  const key = records.newKey()
  records.update(combineChanges(uids.map(uid => newInboxEntry(appID, uid, key, entry))))
  sendPush(context, uids, title, body, {databaseAppID: appID, entry: key})
}

/** Sends a scheduled notification, if the person who scheduled it still has the privileges for it. */
function sendEvent(context: ServerContext, {appID, id, event}: DueEvent) {
  const {timestamp = '', schedulerUserID: uid = ''} = event
  if (context.now().getTime() - Date.parse(timestamp) > maxLateness) {
    throw new RefusedError('Our server was down when this should have gone out.')
  }
  const notification = notificationFrom(event.notification ?? {})
  const removal = {[eventPath(appID, id)]: null}
  const {message: warning} = notify(context, appID, {uid, staff: isStaff(uid)}, notification, removal)
  if (warning && memberOf(context.records, appID, uid))
    notifyMembers(context, appID, [uid], notification.title, warning)
}

function reasonForFailure(
  {records}: ServerContext,
  {appID, event: {schedulerUserID: uid = ''}}: DueEvent,
  error: unknown,
) {
  const staff = isStaff(uid)
  if (!staff && !memberOf(records, appID, uid)) return 'The person who scheduled it has left this app.'
  if (!hasPrivilege(records, appID, {uid, staff}, 'PushNotifications')) {
    return `${senderName(records, appID, uid)} may not send notifications any more. Edit it to send it yourself.`
  }
  return error instanceof RefusedError ? error.message : 'Something went wrong on our side.'
}

/**
 * Stores the reason in the event, which is then not tried again. Notifies the admins who may change the event. Its
 * author is one of them, unless they have lost the privilege to send notifications.
 */
function reportFailure(context: ServerContext, due: DueEvent, error: unknown) {
  const {appID, id, event} = due
  const reason = reasonForFailure(context, due, error)
  context.records.update({[`${eventPath(appID, id)}/failure`]: reason})
  const admins = membersOf(context.records, appID).flatMap(([uid, {privileges}]) => {
    const privilege = privileges?.PushNotifications
    return privilege === true || (privilege && uid === event.schedulerUserID) ? uid : []
  })
  notifyMembers(context, appID, admins, `Not sent: ${event.notification?.title ?? 'a notification'}`, reason)
}

/**
 * A background job that sends all due notifications. The apps take turns, so that an app with many notifications
 * doesn't delay the other apps. Stops at the time `until`, and the next run continues.
 */
export function sendDueNotifications(context: ServerContext, until?: number) {
  const {records, now} = context
  // An event with an invalid time counts as due. Otherwise it would stay forever.
  const isDue = ({type, timestamp = '', failure}: ScheduledEvent) =>
    type === 'notification' && !failure && !(new Date(timestamp) > now())
  const apps = readAll<Record<string, ScheduledEvent>>(records, '/scheduledEvents')
  const dueEvents = Object.entries(apps).flatMap(([appID, events]) =>
    Object.entries(events).flatMap(([id, event]) => (isDue(event) ? {appID, id, event} : [])),
  )
  const sendOrReport = (due: DueEvent) => {
    try {
      records.transaction(() => sendEvent(context, due))
    } catch (error) {
      if (!(error instanceof RefusedError)) logError(error)
      reportFailure(context, due, error)
    }
  }
  const ordered = roundRobin(dueEvents, ({appID}) => appID)
  processEach(records, ordered, sendOrReport, until)
}
