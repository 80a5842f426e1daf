import {fullName} from '#/core/names'
import {Text} from '#/ui/Text'
import type {KnownNames} from './useKnownNames'

type Props = {
  intro: string
  ids: {groups: string[]; accountTypes: string[]; users: string[]; invitationStatus?: unknown}
  known: KnownNames
  /** If specific users are named, hides all other criteria. */
  usersAlone?: boolean
}

const invitations = new Map<unknown, string>([
  ['invited', "Only invited members who haven't yet joined"],
  ['current', 'Only current members who have joined this app'],
])

/** The criteria that all recipients of a notification meet, one per line. */
export function AudienceLines({intro, ids, known, usersAlone}: Props) {
  const users = ids.users.map(uid => fullName(known.users?.[uid]) || 'Unknown User')
  const accountTypes = ids.accountTypes.map(key => known.accountTypes?.[key]?.title || 'Unknown Account Type')
  const groups = ids.groups.map(id => known.groups?.[id]?.name || 'Unknown Group')
  const invitation = invitations.get(ids.invitationStatus)
  return (
    <>
      <Text>{intro}</Text>
      {users.length > 0 ? <Line label="Specific User" names={users} /> : null}
      {users.length > 0 && usersAlone ? null : (
        <>
          <Line label="Account Type" names={accountTypes} fallback="Any account type" />
          <Line label="Group" names={groups} fallback="Any group" />
          {invitation ? (
            <Text>
              {'\n'}
              <Strong>Invitation Status:</Strong> {invitation}
            </Text>
          ) : null}
        </>
      )}
    </>
  )
}

const Strong = ({children}: {children: string}) => <Text style={{fontWeight: 'bold'}}>{children}</Text>

const Line = ({label, names, fallback}: {label: string; names: string[]; fallback?: string}) => (
  <Text>
    {'\n'}
    <Strong>{`${label}${names.length === 1 ? '' : 's'}:`}</Strong> {names.join(', ') || fallback}
  </Text>
)
