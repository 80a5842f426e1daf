import {fullName} from '#/core/names'
import type {AccountType, Member} from '#/core/records'
import type {UserGroup} from '#/data/userGroups'

type Named<Entry> = Record<string, Entry | undefined> | null

/** Records by id, as far as they have been read. */
export type KnownNames = {
  groups?: Named<UserGroup>
  accountTypes?: Named<AccountType>
  users?: Named<Member>
}

type IDs = {groups: string[]; accountTypes: string[]; users: string[]; invitationStatus?: unknown}

const invitations = new Map<unknown, string>([
  ['invited', "Only invited members who haven't yet joined"],
  ['current', 'Only current members who have joined this app'],
])

/** Whom a notification is for, as people call them. */
export const audienceNames = ({groups, accountTypes, users, invitationStatus}: IDs, known: KnownNames) => ({
  groups: groups.map(id => known.groups?.[id]?.name || 'Unknown Group'),
  accountTypes: accountTypes.map(key => known.accountTypes?.[key]?.title || 'Unknown Account Type'),
  users: users.map(uid => fullName(known.users?.[uid]) || 'Unknown User'),
  invitation: invitations.get(invitationStatus),
})

export type AudienceNames = ReturnType<typeof audienceNames>
