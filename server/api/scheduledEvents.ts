import type {ScheduledEvent as AppsEvent} from '#/data/scheduledPushes'
import {type Changes, type Json, RefusedError, read, readAll} from '../records.ts'
import {maybeIDIn} from './body.ts'
import {memberOf, mustHavePrivilege, type SignedInCall} from './privileges.ts'

/** An event with a `failure` isn't retried. Its notification is validated again when it is due. */
export type ScheduledEvent = Omit<AppsEvent, 'notification'> & {notification?: Record<string, Json>}

export const eventAt = (appID: string, eventID: string) => `/scheduledEvents/${appID}/${eventID}`

/** Senders who may write only to some members can't change or delete what others have scheduled. */
export function mustOwnOrSendToAll(call: SignedInCall, eventID: string, verb: 'change' | 'delete') {
  mustHavePrivilege(call, 'PushNotifications')
  const {records, caller, appID} = call
  const event = read<ScheduledEvent>(records, eventAt(appID, eventID))
  const isLimited = !caller.staff && memberOf(records, appID, caller.uid)?.privileges?.PushNotifications !== true
  if (isLimited && event && event.schedulerUserID !== caller.uid) {
    throw new RefusedError(`You may only ${verb} what you scheduled yourself.`)
  }
}

/**
 * Removes the scheduled notification that a new version replaces, in the same transaction, so that members get exactly
 * one of them. If the sender corrects a notification twice, the app may still name the first version. Then the sender's
 * own correction of it is replaced.
 */
export function removalOfReplaced(call: SignedInCall<'replacedEventID'>): Changes {
  const {records, caller, appID} = call
  const requestedID = maybeIDIn(call, 'replacedEventID')
  if (!requestedID) return {}
  const events = readAll<ScheduledEvent>(records, `/scheduledEvents/${appID}`)
  const isOwnCorrection = ({replaces, schedulerUserID}: ScheduledEvent) =>
    replaces === requestedID && schedulerUserID === caller.uid
  const eventID = events[requestedID] ? requestedID : Object.keys(events).find(id => isOwnCorrection(events[id] ?? {}))
  mustOwnOrSendToAll(call, eventID ?? requestedID, 'change')
  if (!eventID) throw new RefusedError('It has gone out meanwhile, or somebody else changed or deleted it.')
  if (events[eventID]?.type !== 'notification') throw new RefusedError('Only a notification can be changed.')
  return {[eventAt(appID, eventID)]: null}
}
