import {getBuiltInAccountType} from '#/core/accountTypes'
import type {AccountType, AllowedAudience, AnonymousMember, Privileges, PushNotificationRequest} from '#/core/records'
import {withArticle} from '#/core/withArticle'
import type {UserGroup} from '#/data/userGroups'
import {namedGroups} from '#/people/namedGroups'

export type Audience = Required<NonNullable<PushNotificationRequest['audience']>>
export type Methods = Required<NonNullable<PushNotificationRequest['deliveryMethod']>>

/** Which limits are enabled. The selection of a disabled limit is kept, in case it is enabled again. */
export type Limits = {accountTypes: boolean; groups: boolean}

/** An option of a limit. `text` is its label, `name` is used in sentences. */
type Option = {key: string; text: string; name: string}

/** The account types and groups that a sender may select. */
type Choices = Record<keyof Limits, Option[]> & {
  /** The sender must always select account types and groups. */
  isRestricted: boolean
  appHasGroups: boolean
}

type AudienceData = {
  /** The sender's privilege: true, or the account types and groups that they may write to. */
  privilege: Privileges['PushNotifications']
  /** Whether the app restricts senders by their privilege. */
  granularSecurityEnabled?: boolean
  groups: Record<string, UserGroup> | null
  groupOrder: string[]
  /** Null in older apps, which have only `legacyAccountTypes`. */
  accountTypes: Record<string, AccountType> | null
  legacyAccountTypes: string[]
  /** The groups of a scheduled message. Deleted groups are still listed, so that they can be unselected. */
  selectedGroups?: string[]
}

export function choicesOf({privilege, granularSecurityEnabled, ...data}: AudienceData): Choices {
  const isRestricted = granularSecurityEnabled === true && privilege !== true
  const allowed: AllowedAudience = isRestricted && typeof privilege === 'object' ? privilege : {}
  const permittedOptions = (kind: keyof Limits, options: Option[]) =>
    options.filter(({key}) => !allowed[kind] || allowed[kind][key] === true)

  const groups = namedGroups(data.groups, data.groupOrder).map(({key, name}) => ({key, name, text: name}))
  const deletedGroups = (data.selectedGroups ?? [])
    .filter(key => !data.groups?.[key]?.name)
    .map(key => ({key, text: 'Unknown Group', name: 'Unknown Group'}))
  const accountTypes = data.accountTypes
    ? Object.entries(data.accountTypes).map(([key, {title}]) => ({
        key,
        text: title || key,
        name: title?.toLowerCase() || key,
      }))
    : data.legacyAccountTypes.map(key => ({key, text: getBuiltInAccountType(key).buttonText, name: key}))

  return {
    isRestricted,
    // Deleted groups count, too, if they are selected or in the sender's privilege. Otherwise, the limit to such a
    // group would be ignored, and the message would reach everybody.
    appHasGroups: Object.keys({...data.groups, ...allowed.groups}).length + deletedGroups.length > 0,
    groups: [...permittedOptions('groups', groups), ...deletedGroups],
    accountTypes: permittedOptions('accountTypes', accountTypes),
  }
}

/**
 * Removes account types and groups that a restricted sender may not write to. A colleague's scheduled message may
 * contain them.
 */
export function permittedAudience(audience: Audience, {isRestricted, ...choices}: Choices): Audience {
  if (!isRestricted) return audience
  const permittedKeys = (kind: keyof Limits) =>
    audience[kind].filter(key => choices[kind].some(option => option.key === key))
  return {...audience, accountTypes: permittedKeys('accountTypes'), groups: permittedKeys('groups')}
}

type RecipientSelection = {audience: Audience; limits: Limits; appHasGroups: boolean}

/** Counts the recipients of a message, and those who get a text or a call. */
export function countRecipients(
  members: Record<string, AnonymousMember[]>,
  {audience, limits, appHasGroups}: RecipientSelection,
  methods: Methods,
) {
  const {accountTypes, groups, invitationStatus} = audience
  const candidates = limits.accountTypes
    ? accountTypes.flatMap(key => members[key] ?? [])
    : Object.values(members).flat()
  const recipients = candidates.filter(
    member =>
      (invitationStatus === 'current' ? !member.isInvitation : invitationStatus !== 'invited' || member.isInvitation) &&
      (!limits.groups || !appHasGroups || groups.some(group => member.groups?.[group])),
  )
  const getsPhoneMessage = ({receiveTextMessages, receivePhoneCalls}: AnonymousMember) =>
    (methods.textMessage && receiveTextMessages) || (methods.phoneCall && receivePhoneCalls)
  return {
    all: recipients.length,
    invited: recipients.filter(({isInvitation}) => isInvitation).length,
    // Members who share a phone number count only once.
    byPhone: new Set(recipients.filter(getsPhoneMessage).map(member => member.phone ?? member)).size,
  }
}

/** Joins the names as in "a teacher, a parent, or an admin". */
function joinWithOr(names: string[]) {
  const nouns = names.map(withArticle)
  return nouns.length < 3 ? nouns.join(' or ') : `${nouns.slice(0, -1).join(', ')}, or ${nouns.at(-1)}`
}

/** Describes the recipients, for the end of a sentence. */
export function audienceSentence({accountTypes, groups, invitationStatus}: Audience, limits: Limits, choices: Choices) {
  const prefix = invitationStatus === 'invited' ? 'invited ' : ''
  const namesOf = (kind: keyof Limits, keys: string[], fallback: (key: string) => string) =>
    keys.map(key => choices[kind].find(option => option.key === key)?.name ?? fallback(key))

  if (limits.accountTypes && accountTypes.length === 0) return `no ${prefix}users`
  const typesText =
    limits.accountTypes && `any ${prefix}user who is ${joinWithOr(namesOf('accountTypes', accountTypes, key => key))}`
  // If the app has no groups, a limit to groups excludes nobody.
  if (!limits.groups || !choices.appHasGroups) return typesText || `all ${prefix}users`
  const groupsText = `in one of these groups: ${namesOf('groups', groups, () => 'Unknown Group').join(', ') || 'none'}`
  return typesText ? `${typesText} and who is also ${groupsText}` : `any ${prefix}user who is ${groupsText}`
}
