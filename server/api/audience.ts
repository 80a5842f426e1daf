import type {AllowedAudience, Member} from '#/core/records'
import {type Records, RefusedError, readAll} from '../records.ts'
import {mapIn, stringsIn} from './body.ts'
import {invitationsOf, wasMailedTo} from './invitations.ts'
import {membersOf} from './privileges.ts'

/**
 * The recipients of a notification: people who match all of these lists. One matching entry per list is enough, and an
 * empty list matches everybody.
 */
export type Audience = {accountTypes: string[]; groups: string[]; users: string[]; invitationStatus: string}

/**
 * Validates an audience from a request. Invalid lists are refused, since ignoring them would send the notification to
 * everybody.
 */
export function audienceFrom(value: unknown): Audience {
  // `mapIn` reads a field of a request's body, and refuses the request if the field isn't an object.
  const audience = value == null ? {} : mapIn({body: {audience: value}}, 'audience')
  const listOf = (value: unknown) => {
    const list = value ?? []
    const entries = stringsIn(list)
    if (!Array.isArray(list) || entries.length < list.length) throw new RefusedError('Whom should this go to?')
    return entries
  }
  const {accountTypes, groups, users, invitationStatus} = audience
  return {
    accountTypes: listOf(accountTypes),
    groups: listOf(groups),
    users: listOf(users),
    invitationStatus: invitationStatus === 'current' || invitationStatus === 'invited' ? invitationStatus : 'all',
  }
}

/** A member, or an invited person who hasn't joined yet. */
type Person = Member & {key: string; isInvitation: boolean}

export function membersAndInvitees(records: Records, appID: string): Person[] {
  const existingGroups = readAll<unknown>(records, `/apps/${appID}/userGroups/all`)
  /** Ignores deleted groups, which members' records still contain. */
  const groupsOf = ({groups}: Member) =>
    Object.fromEntries(Object.entries(groups ?? {}).filter(([group]) => Object.hasOwn(existingGroups, group)))
  const people = (members: [string, Member][], isInvitation: boolean) =>
    members.map(([key, member]) => ({...member, groups: groupsOf(member), key, isInvitation}))
  // If an admin has corrected the e-mail address of an invitation after sending it, nobody at the new address has been
  // invited yet.
  const invitees = Object.entries(invitationsOf(records, appID)).filter(
    ([key, {email}]) => email && wasMailedTo(records, appID, key, email),
  )
  return [...people(membersOf(records, appID), false), ...people(invitees, true)]
}

const selectedKeys = (selection: Record<string, boolean> = {}) => Object.keys(selection).filter(key => selection[key])

const isInAnyOf = (person: Person, groups: Set<string>) => selectedKeys(person.groups).some(group => groups.has(group))

/** Returns a function that checks whether a person belongs to the audience. Uses sets, since the lists can be long. */
export function isInAudience({invitationStatus, ...lists}: Audience) {
  const [accountTypes, groups, users] = [new Set(lists.accountTypes), new Set(lists.groups), new Set(lists.users)]
  return (person: Person) =>
    (accountTypes.size === 0 || accountTypes.has(person.type ?? '')) &&
    (groups.size === 0 || isInAnyOf(person, groups)) &&
    (users.size === 0 || (!person.isInvitation && users.has(person.key))) &&
    (invitationStatus === 'all' || person.isInvitation === (invitationStatus === 'invited'))
}

/** Returns a function that checks whether a person belongs to those whom a sender may notify. */
export function isAllowedBy(allowed: AllowedAudience) {
  const accountTypes = allowed.accountTypes && new Set(selectedKeys(allowed.accountTypes))
  const groups = allowed.groups && new Set(selectedKeys(allowed.groups))
  return (person: Person) =>
    (!accountTypes || accountTypes.has(person.type ?? '')) && (!groups || isInAnyOf(person, groups))
}

/** Members get texts unless they have turned them off. Invited people get none before they join. */
export const wantsTextMessages = ({phoneNumber, notifications, isInvitation}: Person) =>
  Boolean(phoneNumber) && !isInvitation && notifications?.preferences?.receiveTextMessages !== false

export const wantsCalls = ({phoneNumber, notifications, isInvitation}: Person) =>
  Boolean(phoneNumber) && !isInvitation && notifications?.preferences?.receivePhoneCalls !== false

/** A person's phone number in a uniform spelling: without separators, and without the country code 1. */
export const normalizedPhoneNumberOf = ({phoneNumber = ''}: Pick<Person, 'phoneNumber'>) =>
  phoneNumber.replace(/[^\d+]/g, '').replace(/^\+?1(?=\d{10}$)/, '')

/**
 * The phone numbers of these people. A number that several people share is included once, in the spelling of the first
 * person. The list is reversed for that, since a `Map` keeps the last value of a key.
 */
export const uniquePhoneNumbersOf = (people: Person[]) => [
  ...new Map(people.toReversed().map(person => [normalizedPhoneNumberOf(person), person.phoneNumber ?? ''])).values(),
]

export const wantsEmail = ({notifications}: Person) => notifications?.preferences?.receiveEmailForAll !== false
