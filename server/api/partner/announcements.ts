import {read} from '../../records.ts'
import {dealWithEach} from '../../rounds.ts'
import type {World} from '../contract.ts'
import {notificationFrom, notify} from '../notifications.ts'
import type {Signed} from '../rights.ts'
import {schoolOf} from './connection.ts'

/** Type and id of the scheduled event that stands as long as members are told what the school announces. */
export const announcementListener = 'WFAnnouncementListener'

type Listener = {type: string; timestamp: string; schedulerUserID: string; lastAnnouncement: string}
const listenerAt = (appID: string) => `/scheduledEvents/${appID}/${announcementListener}`

/** From now on: a new key sorts behind every announcement so far. */
export function listen({records, caller, now, appID}: Signed) {
  if (records.get(listenerAt(appID))) return
  const listener: Listener = {
    type: announcementListener,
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
  const news = Object.keys(read<object>(records, '/scheduledEvents') ?? {}).flatMap(appID => {
    const listener = read<Listener>(records, listenerAt(appID))
    const school = schoolOf(records, appID)
    if (!listener || school?.platform !== 'accepted') return []
    const announcements = school.all('announcements').filter(({id}) => id > listener.lastAnnouncement)
    return announcements.map(announcement => ({...announcement, appID, listener}))
  })
  dealWithEach(records, news, ({appID, listener, id, title, body, saidBy}) => {
    const done = {[`${listenerAt(appID)}/lastAnnouncement`]: id}
    if (saidBy === appID || !title.trim()) return records.update(done)
    const notification = notificationFrom({
      // A school may write more than a notification holds.
      title: title.trim().slice(0, 200),
      body: body.slice(0, 3000),
      deliveryMethod: {pushNotification: true},
      audience: {invitationStatus: 'current'},
    })
    // The school speaks to everybody, whatever rights are left to whoever switched this on.
    notify(world, appID, {uid: listener.schedulerUserID, staff: true}, notification, done)
  })
}
