import type {ScheduledEvent as ClientEvent} from '#/data/scheduledPushes'
import {type Changes, type Json, RefusedError, read, readAll} from '../records.ts'
import {maybeIDIn} from './body.ts'
import {memberOf, mustHavePrivilege, type SignedInCall} from './privileges.ts'

/**
 * A notification that the server sends at a certain time. If that fails, `failure` says why, and the server doesn't try
 * again. The fields of the notification are validated again when it is due.
 *
 * One event isn't a notification: `announcementListener`. As long as an app has this event, its members are notified of
 * their school's announcements.
 */
export type ScheduledEvent = Omit<ClientEvent, 'notification'> & {notification?: Record<string, Json>}

export const eventPath = (appID: string, eventID: string) => `/scheduledEvents/${appID}/${eventID}`

/** Refuses callers who neither scheduled this event nor may send notifications to everybody. */
export function mustBeAllowedToChangeEvent(call: SignedInCall, eventID: string, verb: 'change' | 'delete') {
  mustHavePrivilege(call, 'PushNotifications')
  const {records, caller, appID} = call
  const event = read<ScheduledEvent>(records, eventPath(appID, eventID))
  const isLimited = !caller.staff && memberOf(records, appID, caller.uid)?.privileges?.PushNotifications !== true
  if (isLimited && event && event.schedulerUserID !== caller.uid) {
    throw new RefusedError(`You may only ${verb} what you scheduled yourself.`)
  }
}

/**
 * Returns the changes that delete a scheduled notification when a new version replaces it. Make them in the transaction
 * that schedules or sends the new version, so that members get exactly one of the two versions.
 *
 * `replacedEventID` may name a version that the caller has already replaced. Then its replacement is deleted.
 */
export function removalOfReplacedNotification(call: SignedInCall<'replacedEventID'>): Changes {
  const {records, caller, appID} = call
  const requestedID = maybeIDIn(call, 'replacedEventID')
  if (!requestedID) return {}
  const events = readAll<ScheduledEvent>(records, `/scheduledEvents/${appID}`)
  const isOwnCorrection = ({replaces, schedulerUserID}: ScheduledEvent) =>
    replaces === requestedID && schedulerUserID === caller.uid
  const eventID = events[requestedID] ? requestedID : Object.keys(events).find(id => isOwnCorrection(events[id] ?? {}))
  mustBeAllowedToChangeEvent(call, eventID ?? requestedID, 'change')
  if (!eventID) throw new RefusedError('It has gone out meanwhile, or somebody else changed or deleted it.')
  if (events[eventID]?.type !== 'notification') throw new RefusedError('Only a notification can be changed.')
  return {[eventPath(appID, eventID)]: null}
}
