import type {GlobalConfig} from '#/core/records'
import {type Changes, type Json, type Records, RefusedError, read, readAll} from '../records.ts'
import {
  type Audience,
  audienceFrom,
  isAllowedBy,
  isInAudience,
  membersAndInvitees,
  normalizedPhoneNumberOf,
  uniquePhoneNumbersOf,
  wantsCalls,
  wantsEmail,
  wantsTextMessages,
} from './audience.ts'
import {isID, isMap, limitTotalSize, maybeIDIn, maybeTextIn, stringsIn, textIn} from './body.ts'
import type {Endpoints, ServerContext} from './contract.ts'
import {emailBody} from './emails.ts'
import {combineChanges, emailOf, newInboxEntry, sendPush} from './inbox.ts'
import {creditsAfter, sendToPhones} from './phone.ts'
import {type Actor, memberOf, membersOf, mustHavePrivilege} from './privileges.ts'
import {countEmailIfWithinLimit, maxEmailsToOnePerson} from './rateLimits.ts'
import {removalOfReplacedNotification} from './scheduledEvents.ts'

type NewNotification = ReturnType<typeof notificationFrom>

/** Validates a notification from a request, to be sent now or later. */
export function notificationFrom(request: Record<string, unknown>) {
  const call = {body: request}
  const {deliveryMethod} = request
  limitTotalSize(
    [maybeTextIn(call, 'title') ?? '', maybeTextIn(call, 'body') ?? '', maybeTextIn(call, 'url') ?? ''],
    20_000,
  )
  const isRequested = (method: string, byDefault: boolean) =>
    isMap(deliveryMethod) ? deliveryMethod[method] === true : byDefault
  return {
    title: textIn(call, 'title'),
    body: maybeTextIn(call, 'body')?.trim() || null,
    url: maybeTextIn(call, 'url') || null,
    portalID: maybeIDIn(call, 'portalID') ?? null,
    chatEnabled: request.chatEnabled === true,
    audience: request.audience == null ? null : audienceFrom(request.audience),
    deliveryMethod: {
      pushNotification: isRequested('pushNotification', true),
      email: isRequested('email', true),
      textMessage: isRequested('textMessage', false),
      phoneCall: isRequested('phoneCall', false),
    },
  }
}

/** The people whom a notification reaches. Throws if the sender's privileges don't cover all of them. */
export function checkedRecipients(
  {records}: ServerContext,
  appID: string,
  sender: Actor,
  {audience, deliveryMethod}: NewNotification,
) {
  const senderInApp = {records, appID, caller: sender}
  mustHavePrivilege(senderInApp, 'PushNotifications')
  if (deliveryMethod.textMessage || deliveryMethod.phoneCall) mustHavePrivilege(senderInApp, 'TextAndCall')

  const people = membersAndInvitees(records, appID).filter(isInAudience(audience ?? audienceFrom(null)))
  const groups = readAll<unknown>(records, `/apps/${appID}/userGroups/all`)
  if (audience?.groups.length && !audience.groups.some(group => Object.hasOwn(groups, group))) {
    throw new RefusedError('The group that it was for was deleted. Choose whom it should go to.')
  }
  // All recipients may have left after the notification was scheduled. Welcome messages and announcements of the
  // connected school have no author who could choose other recipients. They are sent as staff, and never refused here.
  if (people.length === 0 && !sender.staff)
    throw new RefusedError('This would reach nobody. Choose whom it should go to.')
  const {granularSecurityEnabled} = read<GlobalConfig>(records, `/apps/${appID}/content/globalConfig`) ?? {}
  const allowedAudience = !sender.staff && memberOf(records, appID, sender.uid)?.privileges?.PushNotifications
  if (granularSecurityEnabled && typeof allowedAudience === 'object' && !people.every(isAllowedBy(allowedAudience))) {
    throw new RefusedError('You may only write to some account types and groups. Choose among those.')
  }
  return people
}

/** An audience as the history of sent notifications stores it: with maps instead of lists. */
const asMaps = (audience: Audience): Json => {
  const map = (keys: string[]) => Object.fromEntries(keys.map(key => [key, true]))
  const {accountTypes, groups, users, invitationStatus} = audience
  return {accountTypes: map(accountTypes), groups: map(groups), users: map(users), invitationStatus}
}

/**
 * The path of the recipients of a notification that members can answer. Members' inboxes don't prove that they got the
 * notification, since members can write to their own inbox.
 */
const recipientsPath = (appID: string, id: string) => `/notificationReceivers/${appID}/${id}`

export const mayAnswer = (records: Records, appID: string, id: string, uid: string) =>
  records.get(`${recipientsPath(appID, id)}/${uid}`) === true

/** Creates the lists of recipients for the notifications of a seed or an older server, from the members' inboxes. */
export function recordRecipients(records: Records) {
  const changes: Changes = {}
  for (const appID of Object.keys(records.get('/appsMetadata') ?? {})) {
    const sent = readAll<{chatEnabled?: boolean}>(records, `/apps/${appID}/notifications/all`)
    for (const [uid, {notifications}] of membersOf(records, appID)) {
      // In older entries, the key is the notification's id.
      for (const [key, {notificationDetails: id = key}] of Object.entries(notifications?.all ?? {})) {
        if (isID(id) && sent[id]?.chatEnabled) changes[`${recipientsPath(appID, id)}/${uid}`] = true
      }
    }
  }
  records.update(changes)
}

/**
 * Sends a notification and records it. `otherChanges` are stored in the same transaction. If it couldn't be sent to
 * everybody, `message` says why.
 */
export function notify(
  context: ServerContext,
  appID: string,
  sender: Actor,
  notification: NewNotification,
  otherChanges: Changes = {},
) {
  const {records, send} = context
  const {title, body, url, portalID, chatEnabled, audience, deliveryMethod} = notification
  const people = checkedRecipients(context, appID, sender, notification)
  const members = people.filter(person => !person.isInvitation)
  // Invited people who haven't joined can only be reached by e-mail.
  const invitees = deliveryMethod.email ? people.filter(person => person.isInvitation && wantsEmail(person)) : []
  const reachedInvitees = invitees.filter(({email = ''}) => countEmailIfWithinLimit(context, sender.uid, email))
  const leftOut = invitees.length - reachedInvitees.length

  const toText = deliveryMethod.textMessage ? uniquePhoneNumbersOf(members.filter(wantsTextMessages)) : []
  const toCall = deliveryMethod.phoneCall ? uniquePhoneNumbersOf(members.filter(wantsCalls)) : []
  // A phone number that members have spelled in different ways costs only one credit.
  const phoneCount = new Set([...toText, ...toCall].map(phoneNumber => normalizedPhoneNumberOf({phoneNumber}))).size
  const credits = creditsAfter(records, appID, phoneCount)
  const hasEnoughCredits = credits !== null

  const id = records.newKey()
  const timestamp = context.now().toISOString()
  const entry = {title, body, portalID, timestamp, notificationDetails: id}
  records.update({
    ...otherChanges,
    ...(hasEnoughCredits && phoneCount > 0 && {[`/apps/${appID}/textsAndCalls/currentCredits`]: credits}),
    [`/apps/${appID}/notifications/all/${id}`]: {
      title,
      body,
      url,
      portalID,
      chatEnabled,
      timestamp,
      sender: sender.uid,
      audience: audience && asMaps(audience),
      numberUsersSentTo: members.length + reachedInvitees.length,
      sentPushNotification: deliveryMethod.pushNotification,
      sentEmail: deliveryMethod.email,
      sentTextMessage: hasEnoughCredits && deliveryMethod.textMessage,
      sentPhoneCall: hasEnoughCredits && deliveryMethod.phoneCall,
      lackedPhoneCredits: !hasEnoughCredits,
    },
    ...(chatEnabled && {[recipientsPath(appID, id)]: Object.fromEntries(members.map(({key}) => [key, true]))}),
    // Each inbox entry has its own key. A reply uses this key in the inbox of the notification's sender, too. So if all
    // members had the same key, their replies would collide there.
    ...combineChanges(members.map(({key}) => newInboxEntry(appID, key, records.newKey(), entry))),
  })

  if (deliveryMethod.pushNotification) {
    const uids = members.map(({key}) => key)
    // Here, `entry` is the notification's id. The app finds each member's inbox entry by it.
    sendPush(context, uids, title, body ?? '', {databaseAppID: appID, sender: sender.uid, entry: id})
  }
  if (deliveryMethod.email) {
    const content = emailBody(records, appID, sender.uid, [body || title, url].filter(Boolean).join('\n\n'))
    const addresses = [
      ...reachedInvitees.map(({email = ''}) => email),
      ...members.filter(wantsEmail).map(({key}) => emailOf(context, key)),
    ]
    // Sends one e-mail per address, since a member may also have an open invitation.
    const unique = new Map(addresses.map(to => [to.toLowerCase(), to]))
    for (const to of unique.values()) if (to) send({kind: 'email', to, subject: title, ...content})
  }
  if (hasEnoughCredits) {
    sendToPhones(context, appID, sender.uid, body ? `${title}\n${body}` : title, {toText, toCall}, url ?? '')
  }
  const warnings = [
    !hasEnoughCredits && 'Sent, but not as text or call: there are not enough phone credits.',
    leftOut > 0 &&
      `Sent, but not to ${leftOut === 1 ? "one person who hasn't" : `${leftOut} people who haven't`} joined yet: they have had ${maxEmailsToOnePerson} emails from you in ten minutes.`,
  ].filter(Boolean)
  return {success: true, ...(warnings.length > 0 && {message: warnings.join('\n\n')})}
}

export const notifications = {
  'send-push-notification'(call) {
    return notify(call, call.appID, call.caller, notificationFrom(call.body), removalOfReplacedNotification(call))
  },

  /** Returns what the app needs to count the recipients of a notification, without revealing who they are. */
  'get-anonymized-users'(call) {
    mustHavePrivilege(call, 'PushNotifications')
    const users = new Set(stringsIn(call.body.users))
    const people = membersAndInvitees(call.records, call.appID).filter(({key}) => users.size === 0 || users.has(key))
    // Replaces each phone number by an index. People who share a phone get the same one.
    const phones = new Map([...new Set(people.map(normalizedPhoneNumberOf))].map((phone, n) => [phone, n]))
    const byType = Map.groupBy(people, person => person.type ?? 'ANY_ACCOUNT_TYPE')
    return Object.fromEntries(
      [...byType].map(([type, people]) => [
        type,
        people.map(person => ({
          groups: person.groups ?? {},
          isInvitation: person.isInvitation,
          receiveTextMessages: wantsTextMessages(person),
          receivePhoneCalls: wantsCalls(person),
          phone: phones.get(normalizedPhoneNumberOf(person)),
        })),
      ]),
    )
  },
} satisfies Endpoints
