import type {PushNotificationRequest} from '#/core/records'
import type {Routes} from '#/core/routes'
import {Glob} from '#/services/Glob'
import {Util} from '#/services/Util'
import {asTextMessage} from '../textMessage'
import type {Audience, Limits, Methods} from './audience'
import {senderRights} from './rights'

export type Notification = PushNotificationRequest & {audience: Audience; deliveryMethod: Methods}

/** A notification that is being written, with everything that its form remembers. */
export type Draft = {
  notification: Notification
  limits: Limits & {
    /** Undefined until somebody chooses; what holds then depends on the sender. */
    invitationStatus?: boolean
  }
  /** The sections that are unfolded. */
  open: {link: boolean; replies: boolean; methods: boolean; recipients: boolean; time: boolean}
  /** Null sends it at once. */
  sendTime: Date | null
  /** The connected school gets it too. */
  isAnnouncement: boolean
  /** The texts and calls of the scheduled version: anybody may take them off, even without the right to choose them. */
  hadPhones: Pick<Methods, 'textMessage' | 'phoneCall'>
}

/** A new notification, or the scheduled one that is to be changed. */
export function firstDraft(params: Routes['sendPushNotification']): Draft {
  const {originalNotification: original, sendAsTextMessage, scheduledTime = null} = params ?? {}
  const {audience, deliveryMethod} = original ?? {}
  const hasAny = (list?: string[]) => Boolean(list?.length)
  return {
    notification: {
      ...{title: null, body: null, url: null, chatEnabled: false},
      ...original,
      audience: {accountTypes: [], groups: [], users: [], invitationStatus: 'all', ...audience},
      deliveryMethod: {
        pushNotification: true,
        email: true,
        textMessage: Boolean(sendAsTextMessage) && senderRights().texts,
        phoneCall: false,
        ...deliveryMethod,
      },
    },
    limits: {
      accountTypes: hasAny(audience?.accountTypes),
      groups: hasAny(audience?.groups),
      invitationStatus: (audience?.invitationStatus ?? 'all') !== 'all' || undefined,
    },
    open: {
      link: Boolean(original?.url),
      replies: original?.chatEnabled === true,
      methods: Object.values(deliveryMethod ?? {}).includes(true),
      recipients: [audience?.users, audience?.accountTypes, audience?.groups].some(hasAny),
      time: Boolean(scheduledTime),
    },
    sendTime: scheduledTime,
    isAnnouncement: false,
    hadPhones: {textMessage: Boolean(deliveryMethod?.textMessage), phoneCall: Boolean(deliveryMethod?.phoneCall)},
  }
}

/** Whether something was typed that would be lost. */
export const hasOtherTexts = (notification: Notification, original?: PushNotificationRequest | null) =>
  (['title', 'body', 'url'] as const).some(field => (notification[field] ?? '') !== (original?.[field] ?? ''))

/** The request to the server, without the lists of limits that were turned off. */
export const requestOf = (notification: Notification, audience: Audience, limits: Limits): PushNotificationRequest => ({
  ...notification,
  audience: {
    ...audience,
    accountTypes: limits.accountTypes ? audience.accountTypes : [],
    groups: limits.groups ? audience.groups : [],
  },
})

/** All of it as one text message, which may be too long for that. */
export function textMessageOf({title, body, url}: Notification) {
  const longest = Glob.get('maxTextMessageCharacters')
  const words = [title, body && `\n${body}`, url && `\n\n${url}`].filter(Boolean).join('')
  return {message: asTextMessage(Util.truncate(words, longest, false)), isTooLong: words.length > longest}
}

/** Only messages to everybody, sent at once by somebody who manages members, may also go to the connected school. */
export const mayAnnounce = ({notification: {audience}, sendTime}: Draft, limits: Limits) =>
  senderRights().managesUsers &&
  !limits.accountTypes &&
  !limits.groups &&
  audience.users.length === 0 &&
  audience.invitationStatus === 'all' &&
  sendTime === null

/** What the school's announcement says below its title. */
export const announcementOf = ({body, url}: Notification) => [body, url].filter(Boolean).join('\n\n')
