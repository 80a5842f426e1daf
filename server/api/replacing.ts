import {maybeIDIn} from './body.ts'
import {type Json, Refusal} from './contract.ts'
import type {Changes} from './inbox.ts'
import {memberOf, mustHold, read, type Signed} from './rights.ts'

export type ScheduledEvent = {
  type?: string
  timestamp?: string
  schedulerUserID?: string
  notification?: Record<string, Json>
  /** Why it wasn't sent when its time came. It isn't tried again. */
  failure?: string
}

export const eventAt = (appID: string, eventID: string) => `/scheduledEvents/${appID}/${eventID}`

/** Whoever may only write to some members takes back nobody else's messages. */
export function mustOwnOrSendToAll(call: Signed, appID: string, eventID: string, verb: 'change' | 'delete') {
  mustHold(call, appID, 'PushNotifications')
  const {records, caller} = call
  const event = read<ScheduledEvent>(records, eventAt(appID, eventID))
  const isLimited = !caller.staff && memberOf(records, appID, caller.uid)?.privileges?.PushNotifications !== true
  if (isLimited && event && event.schedulerUserID !== caller.uid) {
    throw new Refusal(`You may only ${verb} what you scheduled yourself.`)
  }
}

/** A new version takes the place of the scheduled one in the same step, so that nobody gets both, or none. */
export function replaced(call: Signed<'replacedEventID'>, appID: string): Changes {
  const eventID = maybeIDIn(call, 'replacedEventID')
  if (!eventID) return {}
  mustOwnOrSendToAll(call, appID, eventID, 'change')
  const event = read<ScheduledEvent>(call.records, eventAt(appID, eventID))
  if (event && event.type !== 'notification') throw new Refusal('Only a notification can be changed.')
  return {[eventAt(appID, eventID)]: null}
}
