import {processEach} from '../../backgroundJobs.ts'
import {read} from '../../records.ts'
import type {ServerContext} from '../contract.ts'
import {notificationFrom, notify} from '../notifications.ts'
import type {SignedInCall} from '../privileges.ts'
import {schoolOf} from './connection.ts'

/**
 * Type and id of a scheduled event. As long as an app has this event, its members are notified of their school's
 * announcements.
 */
export const announcementListener = 'WFAnnouncementListener'

type Listener = {type: string; timestamp: string; schedulerUserID: string; lastAnnouncement: string}
const listenerPath = (appID: string) => `/scheduledEvents/${appID}/${announcementListener}`

/**
 * From now on, members are notified of their school's announcements. Existing announcements are skipped: `newKey`
 * returns a key that sorts after theirs.
 */
export function startAnnouncementListener({records, caller, now, appID}: SignedInCall) {
  if (records.get(listenerPath(appID))) return
  const listener: Listener = {
    type: announcementListener,
    timestamp: now().toISOString(),
    schedulerUserID: caller.uid,
    lastAnnouncement: records.newKey(),
  }
  records.update({[listenerPath(appID)]: listener})
}

/** Skips all existing announcements of a newly connected school. */
export function skipExistingAnnouncements({records}: ServerContext, appID: string) {
  if (records.get(listenerPath(appID))) records.update({[`${listenerPath(appID)}/lastAnnouncement`]: records.newKey()})
}

/**
 * A background job. Notifies all members of an app once of each announcement by their school. Announcements that were
 * written in the same app are skipped, since that app has already notified its members.
 */
export function relayAnnouncements(context: ServerContext) {
  const {records} = context
  const announcements = Object.keys(read<object>(records, '/scheduledEvents') ?? {}).flatMap(appID => {
    const listener = read<Listener>(records, listenerPath(appID))
    const school = schoolOf(records, appID)
    // The platform may read a school's data only after it has accepted the school's invitation.
    if (!listener || school?.platform !== 'accepted') return []
    const announcements = school.all('announcements').filter(({id}) => id > listener.lastAnnouncement)
    return announcements.map(announcement => ({...announcement, appID, listener}))
  })
  processEach(records, announcements, ({appID, listener, id, title, body, saidBy}) => {
    const progress = {[`${listenerPath(appID)}/lastAnnouncement`]: id}
    if (saidBy === appID || !title.trim()) return records.update(progress)
    const notification = notificationFrom({
      // An announcement may be longer than a notification.
      title: title.trim().slice(0, 200),
      body: body.slice(0, 3000),
      deliveryMethod: {pushNotification: true},
      audience: {invitationStatus: 'current'},
    })
    // Sent with staff privileges, so that it reaches everybody, even if the admin who turned on these notifications has
    // lost privileges meanwhile.
    notify(context, appID, {uid: listener.schedulerUserID, staff: true}, notification, progress)
  })
}
