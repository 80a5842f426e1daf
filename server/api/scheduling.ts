import {platform} from '../../builds/settings.ts'
import {idIn, mapIn, maybeIDIn, mustFit, textIn} from './body.ts'
import {type Endpoints, Refusal, type World} from './contract.ts'
import {notificationFrom, notify, recipients} from './notifications.ts'
import {eventAt, mustOwnOrSendToAll, replaced, type ScheduledEvent} from './replacing.ts'
import {isStaff, memberOf, mustBeCreator, mustBeMember, mustHold, read, type Signed} from './rights.ts'
import {welcomeLetter} from './welcomeLetters.ts'

/** The one event that isn't a notification: the partner service's announcements are watched while it stands. */
const announcementListener = 'WFAnnouncementListener'

/** New creators get some letters from the help contact. Otherwise everybody schedules in their own name. */
function scheduled(call: Signed<'notification' | 'schedulerUserID'>, appID: string) {
  const notification = mapIn(call, 'notification')
  const helpContact = maybeIDIn(call, 'schedulerUserID')
  if (helpContact && Object.values(platform.helpContactUserID).includes(helpContact)) {
    const letter = mustBeMember(call, appID) && welcomeLetter(call, appID, notification)
    if (letter) return {schedulerUserID: helpContact, notification: letter}
  }
  recipients(call, appID, call.caller, notificationFrom(notification))
  // What isn't read is kept all the same, and loaded by every admin.
  mustFit({...notification, audience: null}, 30_000)
  return {schedulerUserID: call.caller.uid, notification}
}

export const scheduling = {
  'create-scheduled-notification': {
    who: 'signed in',
    run(call) {
      const appID = idIn(call, 'databaseAppID')
      const time = new Date(textIn(call, 'timestamp'))
      if (Number.isNaN(time.getTime())) throw new Refusal('That is no time to send it.')
      const replaces = maybeIDIn(call, 'replacedEventID') ?? null
      const event = {type: 'notification', timestamp: time.toISOString(), replaces, ...scheduled(call, appID)}
      call.records.update({...replaced(call, appID), [eventAt(appID, call.records.newKey())]: event})
      return {success: true}
    },
  },

  'delete-scheduled-event': {
    who: 'signed in',
    run(call) {
      const appID = idIn(call, 'databaseAppID')
      const eventID = idIn(call, 'eventID')
      if (eventID === announcementListener) mustHold(call, appID, 'ManageUsers')
      else mustOwnOrSendToAll(call, appID, eventID, 'delete')
      call.records.update({[eventAt(appID, eventID)]: null})
      return {success: true}
    },
  },

  'delete-all-scheduled-notifications': {
    who: 'signed in',
    run(call) {
      const appID = idIn(call, 'databaseAppID')
      mustBeCreator(call, appID)
      const events = read<Record<string, ScheduledEvent>>(call.records, `/scheduledEvents/${appID}`) ?? {}
      const notifications = Object.keys(events).filter(id => events[id]?.type === 'notification')
      call.records.update(Object.fromEntries(notifications.map(id => [`/scheduledEvents/${appID}/${id}`, null])))
      return {success: true}
    },
  },
} satisfies Endpoints

/** For the admins who look after it. */
function whyNotSent({records}: World, appID: string, uid: string, error: unknown) {
  if (!isStaff(uid) && !memberOf(records, appID, uid)?.email) return 'The person who scheduled it has left this app.'
  return error instanceof Refusal ? error.message : 'Something went wrong on our side.'
}

/** Sends what is due, as whoever scheduled it and with the rights they have by then. */
export function sendDue(world: World) {
  const {records, now} = world
  const apps = read<Record<string, Record<string, ScheduledEvent>>>(records, '/scheduledEvents') ?? {}
  for (const [appID, events] of Object.entries(apps)) {
    for (const [id, event] of Object.entries(events)) {
      const {type, timestamp = '', schedulerUserID: uid = '', notification = {}, failure} = event
      if (type !== 'notification' || failure || new Date(timestamp) > now()) continue
      try {
        const done = {[eventAt(appID, id)]: null}
        notify(world, appID, {uid, staff: isStaff(uid)}, notificationFrom(notification), done)
      } catch (error) {
        if (!(error instanceof Refusal)) console.error(`A scheduled notification of ${appID} was not sent:`, error)
        records.update({[`${eventAt(appID, id)}/failure`]: whyNotSent(world, appID, uid, error)})
      }
    }
  }
}
