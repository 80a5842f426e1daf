import type {PushNotificationRequest} from '#/core/records'
import type {Routes} from '#/core/routes'
import {truncate} from '#/core/text'
import {Glob} from '#/services/Glob'
import {withAppAsSender} from '../textMessage'
import type {Audience, Limits, Methods} from './audience'
import {senderPrivileges} from './senderPrivileges'

/** A notification in the form. Unlike a request, it always has an audience and delivery methods. */
export type EditedNotification = PushNotificationRequest & {audience: Audience; deliveryMethod: Methods}

/** The state of the notification form. */
export type Draft = {
  notification: EditedNotification
  limits: Limits & {
    /**
     * Whether the recipients are limited by invitation status. Undefined until the sender makes a choice, since the
     * default depends on their privilege.
     */
    invitationStatus?: boolean
  }
  /** The expanded sections. */
  open: {link: boolean; replies: boolean; methods: boolean; recipients: boolean; time: boolean}
  /** Null: send immediately. */
  sendTime: Date | null
  /** Also post it as an announcement of the connected school. */
  isAnnouncement: boolean
  /**
   * Whether the scheduled notification that is being edited has been set to go out as text message or call. If so, the
   * sender may disable that, even without the privilege to enable it.
   */
  scheduledPhoneMethods: Pick<Methods, 'textMessage' | 'phoneCall'>
}

/** Starts a new notification, or the edit of a scheduled one. */
export function initialDraft(params: Routes['sendPushNotification']): Draft {
  const {originalNotification: original, sendAsTextMessage, scheduledTime = null} = params ?? {}
  const {audience, deliveryMethod} = original ?? {}
  const isNotEmpty = (list?: string[]) => Boolean(list?.length)
  return {
    notification: {
      ...{title: null, body: null, url: null, chatEnabled: false},
      ...original,
      audience: {accountTypes: [], groups: [], users: [], invitationStatus: 'all', ...audience},
      deliveryMethod: {
        pushNotification: true,
        email: true,
        textMessage: Boolean(sendAsTextMessage) && senderPrivileges().canText,
        phoneCall: false,
        ...deliveryMethod,
      },
    },
    limits: {
      accountTypes: isNotEmpty(audience?.accountTypes),
      groups: isNotEmpty(audience?.groups),
      invitationStatus: (audience?.invitationStatus ?? 'all') !== 'all' || undefined,
    },
    open: {
      link: Boolean(original?.url),
      replies: original?.chatEnabled === true,
      methods: Object.values(deliveryMethod ?? {}).includes(true),
      recipients: [audience?.users, audience?.accountTypes, audience?.groups].some(isNotEmpty),
      time: Boolean(scheduledTime),
    },
    sendTime: scheduledTime,
    isAnnouncement: false,
    scheduledPhoneMethods: {
      textMessage: Boolean(deliveryMethod?.textMessage),
      phoneCall: Boolean(deliveryMethod?.phoneCall),
    },
  }
}

/** Whether the user has entered texts that would be lost. */
export const hasUnsavedTexts = (notification: EditedNotification, original?: PushNotificationRequest | null) =>
  (['title', 'body', 'url'] as const).some(field => (notification[field] ?? '') !== (original?.[field] ?? ''))

/**
 * The request to the server. Selected account types and groups are left out if their limit is disabled. `audience` and
 * `effectiveLimits` are those of the form, adapted to the sender's privilege.
 */
export const requestOf = (
  notification: EditedNotification,
  audience: Audience,
  effectiveLimits: Limits,
): PushNotificationRequest => ({
  ...notification,
  audience: {
    ...audience,
    accountTypes: effectiveLimits.accountTypes ? audience.accountTypes : [],
    groups: effectiveLimits.groups ? audience.groups : [],
  },
})

/** The whole notification as one text message with its line breaks, truncated if it is too long. */
export function textMessageOf({title, body, url}: EditedNotification) {
  const maxLength = Glob.get('maxTextMessageCharacters')
  const text = [title, body && `\n${body}`, url && `\n\n${url}`].filter(Boolean).join('')
  return {message: withAppAsSender(truncate(text, maxLength, false)), isTooLong: text.length > maxLength}
}

/**
 * Whether the notification may also be posted as an announcement of the connected school: it must go to everybody
 * immediately, and the sender needs the privilege to manage members.
 */
export const mayAnnounce = ({notification: {audience}, sendTime}: Draft, effectiveLimits: Limits) =>
  senderPrivileges().canManageUsers &&
  !effectiveLimits.accountTypes &&
  !effectiveLimits.groups &&
  audience.users.length === 0 &&
  audience.invitationStatus === 'all' &&
  sendTime === null

/** Text of the school's announcement, below its title. */
export const announcementText = ({body, url}: EditedNotification) => [body, url].filter(Boolean).join('\n\n')
