import {fullName, sortByName} from '#/core/names'
import type {ListedMember, Member} from '#/core/records'
import {withArticle} from '#/core/withArticle'

/** A member or an invitation, with the text that the search looks at. */
export type Entry = ListedMember & {searchableText: string}

export type SortBy = 'name' | 'joined' | 'lastActivity'

export const anyType = 'ALL_ACCOUNT_TYPES'
export const anyGroup = 'ALL_GROUPS'

/** The filters that the viewer sets above the list. */
export type Filters = {
  accountType: string
  group: string
  adminStatus: 'all' | 'admin' | 'non-admin'
  invitationStatus: 'all' | 'current' | 'invited'
}

export const noFilters: Filters = {
  accountType: anyType,
  group: anyGroup,
  adminStatus: 'all',
  invitationStatus: 'all',
}

/** Limits set by the screen. Empty lists limit nothing. */
export type Limits = {filteredUserIDs?: string[]; filteredUserIDsToExclude?: string[]}

/** Members sorted by name, then invitations sorted by name. */
export function sortedEntries(members: ListedMember[], hidesEmails = false): Entry[] {
  const entries = members.map(member => {
    const {firstName = '', lastName = '', email = ''} = member
    return {...member, searchableText: `${firstName} ${lastName} ${hidesEmails ? '' : email}`}
  })
  const byName = sortByName(entries, fullName)
  return [...byName.filter(({isInvitation}) => !isInvitation), ...byName.filter(({isInvitation}) => isInvitation)]
}

/**
 * Whether the viewer can tell who the member is. This needs:
 * - the e-mail address, if the viewer is allowed to see addresses
 * - otherwise the name, which can be missing after an interrupted sign-up. Such viewers read a `MemberCard`, which has
 *   `isMember`.
 */
export const isIdentifiable = (member: ListedMember) => Boolean(member.email || (member.isMember && fullName(member)))

/** Members with any privilege are admins. */
export const isAdmin = ({privileges}: Member) => Object.keys(privileges ?? {}).length > 0

const conditionsFor = (
  {accountType, group, adminStatus, invitationStatus}: Filters,
  {filteredUserIDs = [], filteredUserIDsToExclude = []}: Limits,
) => {
  const [included, excluded] = [new Set(filteredUserIDs), new Set(filteredUserIDsToExclude)]
  return [
    accountType !== anyType && ((entry: Entry) => entry.type === accountType),
    group !== anyGroup && ((entry: Entry) => entry.groups?.[group]),
    adminStatus !== 'all' && ((entry: Entry) => isAdmin(entry) === (adminStatus === 'admin')),
    invitationStatus !== 'all' && ((entry: Entry) => Boolean(entry.isInvitation) === (invitationStatus === 'invited')),
    included.size > 0 && ((entry: Entry) => included.has(entry.uid)),
    excluded.size > 0 && ((entry: Entry) => !excluded.has(entry.uid)),
  ].filter(condition => condition !== false)
}

export function filterMembers(entries: Entry[], filters: Filters, limits: Limits) {
  const conditions = conditionsFor(filters, limits)
  return conditions.length ? entries.filter(entry => conditions.every(isMet => isMet(entry))) : entries
}

/**
 * Sorts members by date:
 * 1. those with a date, newest first
 * 2. those without a date
 * 3. those with an invalid date
 * Members with equal dates keep their order.
 */
export function sortMembers(entries: Entry[], sortBy: SortBy) {
  if (sortBy === 'name') return entries
  const dated = entries.map(entry => ({entry, time: Date.parse(displayedDate(entry, sortBy) || '1970-01-01')}))
  const rank = (time: number) => (Number.isNaN(time) ? Number.MIN_SAFE_INTEGER : time)
  return dated.sort((a, b) => rank(b.time) - rank(a.time)).map(({entry}) => entry)
}

export const displayedDate = (member: Member, sortBy: SortBy) =>
  sortBy === 'joined'
    ? member.createdAtTimestamp
    : sortBy === 'lastActivity'
      ? member.lastViewedRootAtTimestamp
      : undefined

/** Texts for `describeMembers`: the names of the selected account type and group, and the end of the phrase. */
type Names = {accountType?: string; group?: string; suffix?: string}

/** Describes the listed people, for a sentence that starts with their number: "members with parent accounts". */
export function describeMembers(count: number, filters: Filters, limits: Limits, names: Names) {
  const {accountType, group, adminStatus, invitationStatus} = filters
  const s = count === 1 ? '' : 's'
  const type = names.accountType || accountType
  return [
    invitationStatus !== 'all' && `${invitationStatus} `,
    conditionsFor(filters, limits).length === 0 && 'total ',
    adminStatus === 'all' ? 'member' : adminStatus,
    s,
    accountType !== anyType && ` with ${(count === 1 ? withArticle(type) : type).toLowerCase()} account${s}`,
    group !== anyGroup && ` in the group "${names.group || group}"`,
    names.suffix && ` ${names.suffix}`,
  ]
    .filter(Boolean)
    .join('')
}
