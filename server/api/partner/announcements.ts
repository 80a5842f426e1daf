import type {World} from '../contract.ts'
import {notificationFrom, notify} from '../notifications.ts'
import {read, type Signed} from '../rights.ts'
import {schoolOf} from './connection.ts'

/** Type and id of the scheduled event that stands as long as members are told what the school announces. */
const listenerID = 'WFAnnouncementListener'

type Listener = {type: string; timestamp: string; schedulerUserID: string; lastAnnouncement: string}
const listenerAt = (appID: string) => `/scheduledEvents/${appID}/${listenerID}`

/** From now on: a new key sorts behind every announcement so far. */
export function listen({records, caller, now}: Signed, appID: string) {
  if (records.get(listenerAt(appID))) return
  const listener: Listener = {
    type: listenerID,
    timestamp: now().toISOString(),
    schedulerUserID: caller.uid,
    lastAnnouncement: records.newKey(),
  }
  records.update({[listenerAt(appID)]: listener})
}

/** What another school has said before is no news. */
export function listenAnew({records}: World, appID: string) {
  if (records.get(listenerAt(appID))) records.update({[`${listenerAt(appID)}/lastAnnouncement`]: records.newKey()})
}

/** Tells all members once what their school has announced, unless their app has said it already. */
export function relayAnnouncements(world: World) {
  const {records} = world
  for (const appID of Object.keys(read<object>(records, '/scheduledEvents') ?? {})) {
    const listener = read<Listener>(records, listenerAt(appID))
    if (!listener) continue
    const school = schoolOf(records, appID)
    if (school?.platform !== 'accepted') continue
    for (const {id, title, body, saidBy} of school.all('announcements')) {
      if (id <= listener.lastAnnouncement) continue
      const done = {[`${listenerAt(appID)}/lastAnnouncement`]: id}
      if (saidBy === appID) {
        records.update(done)
        continue
      }
      const notification = notificationFrom({
        // A school may write more than a notification holds. Refused, it would hold up all that follow, of every app.
        title: title.slice(0, 200),
        body: body.slice(0, 3000),
        deliveryMethod: {pushNotification: true},
        audience: {invitationStatus: 'current'},
      })
      // The school speaks to everybody, whatever rights are left to whoever switched this on.
      notify(world, appID, {uid: listener.schedulerUserID, staff: true}, notification, done)
    }
  }
}
