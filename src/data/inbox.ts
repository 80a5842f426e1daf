import {endAt, limitToLast, onChildAdded, onValue, orderByKey, query, ref} from 'firebase/database'
import type {Listener, LiveSubscription} from '#/core/listening'
import type {DeliveryPreferences, InboxEntry, UserNotification} from '#/core/records'
import {clearBadge} from '#/device/badge'
import {database} from './backend'
import {inApp, ofMember} from './paths'
import {
  anytime,
  childrenWith,
  live,
  merge,
  read,
  readChildrenWith,
  registerListener,
  transactionAcrossReconnects,
} from './records'
import {getUserID} from './signIn'

// The member's own entries

const inbox = () => ofMember('notifications/all')

const entryOf = (key: string, stored: UserNotification): InboxEntry => ({
  key,
  // Older entries use their time as key.
  date: new Date(stored.timestamp ?? Number(key)),
  ...stored,
})

const newestFirst = (entries: Record<string, UserNotification> | null) =>
  Object.entries(entries ?? {})
    .map(([key, stored]) => entryOf(key, stored))
    .sort((a, b) => b.date.getTime() - a.date.getTime())

export const [subscribeToUserNotifications, unsubscribeFromUserNotifications] = live(inbox, newestFirst)

export const fetchUserNotifications = async () => newestFirst(await read<Record<string, UserNotification>>(inbox()))

/** A single entry, or null. */
export const [subscribeToUserNotification] = live<UserNotification, [key: string]>(key => `${inbox()}/${key}`)

/**
 * Calls back with the newest entry, and with each new one. The database generates keys that begin with "-". Years ago,
 * entries had their time as key. Those would sort behind the others, so `endAt` leaves them out.
 */
export function subscribeToNewUserNotifications(show: (entry: InboxEntry) => void = () => {}) {
  const path = inbox()
  return registerListener(
    path,
    onChildAdded(
      query(ref(database, path), orderByKey(), endAt('-~'), limitToLast(1)),
      node => show(entryOf(node.key ?? '', node.val())),
      () => {},
    ),
  )
}

/** The same function, since both kinds of listeners are registered by the path of the inbox. */
export const unsubscribeFromNewUserNotifications = unsubscribeFromUserNotifications

/**
 * Subscribes to the member's inbox entry for a chat, or null. Finds it by the chat's id, since its key may differ
 * between members.
 */
export const subscribeToInboxEntryOfChat = (
  chatID: string,
  show: Listener<InboxEntry | null>,
): LiveSubscription<InboxEntry | null> =>
  onValue(
    childrenWith(inbox(), 'chat', chatID),
    node => show(newestFirst(node.val())[0] ?? null),
    error => show.refused?.(error),
  )

export async function fetchInboxEntryOfChat(chatID: string, inboxPath = inbox()) {
  const entries = await readChildrenWith<UserNotification>(inboxPath, 'chat', chatID)
  const [[key, entry] = []] = Object.entries(entries ?? {})
  return key && entry ? {...entry, key} : null
}

/** The key of the member's inbox entry for a chat, or null. */
export const fetchUserNotificationByChat = async (chatID: string, inboxPath = inbox()) =>
  (await fetchInboxEntryOfChat(chatID, inboxPath))?.key ?? null

export const markUserNotificationAsOpened = (key: string) => anytime.remove(`${inbox()}/${key}/unopened`)

export const deleteUserNotification = (key: string) => anytime.remove(`${inbox()}/${key}`)

/** Deletes all entries, but keeps the member's delivery preferences. */
export const deleteAllUserNotifications = () => merge(ofMember('notifications'), {all: null, unopened: null})

// Whether the member has unopened notifications, per app

export const [listenIsNotificationsUnopenedInApp] = live<boolean, [appID: string]>(
  appID => `/apps/${appID}/users/${getUserID()}/notifications/unopened`,
)

export async function markUserNotificationsAsOpened() {
  await Promise.all([anytime.remove(ofMember('notifications/unopened')), clearBadge()])
}

// How the member wants to be notified

const preferences = 'notifications/preferences'

export const [subscribeToNotificationPreferences, unsubscribeFromNotificationPreferences] = live<DeliveryPreferences>(
  () => ofMember(preferences),
)

export const fetchNotificationPreferences = (uid: string) => read<DeliveryPreferences>(ofMember(preferences, uid))

export const setNotificationPreferences = (fields: DeliveryPreferences, uid?: string, isInvitation = false) =>
  merge(ofMember(preferences, uid, isInvitation), fields)

/** Sets the preferences of a member who has none. If the member has chosen some meanwhile, these stay. */
export async function initializeNotificationPreferences(
  defaults: DeliveryPreferences,
  uid?: string,
  isInvitation = false,
) {
  await transactionAcrossReconnects<DeliveryPreferences>(
    ofMember(preferences, uid, isInvitation),
    stored => stored ?? defaults,
  )
}

// Notifications that the app has sent

/** A sent notification, as the server stored it. */
export type NotificationDetails = {
  title?: string
  body?: string
  url?: string
  /** `navName` of the screen to open. */
  portalID?: string
  sender?: string
  timestamp?: string
  chatEnabled?: boolean
  /** The recipients. These maps are keyed by id. The request that sends a notification has lists instead. */
  audience?: {
    groups?: Record<string, unknown>
    accountTypes?: Record<string, unknown>
    users?: Record<string, unknown>
    invitationStatus?: string
  }
  numberUsersSentTo?: number
  sentPushNotification?: boolean
  sentEmail?: boolean
  sentTextMessage?: boolean
  sentPhoneCall?: boolean
  /** The notification should also have been sent as text messages or calls, but the app had too few phone credits. */
  lackedPhoneCredits?: boolean
}

export const fetchNotificationDetails = (id: string) => read<NotificationDetails>(inApp(`notifications/all/${id}`))

export const [subscribeToGlobalNotifications, unsubscribeFromGlobalNotifications] = live<{
  all?: Record<string, NotificationDetails>
}>(() => inApp('notifications'))
