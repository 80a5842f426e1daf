import {fullName} from '#/core/names'
import {Text} from '#/ui/Text'
import type {AudienceNames} from './useAudienceNames'

type Props = {
  intro: string
  ids: {groups: string[]; accountTypes: string[]; users: string[]; invitationStatus?: unknown}
  names: AudienceNames
  /** Hides all other criteria if specific users are selected. */
  usersOverrideOtherCriteria?: boolean
}

const invitationTexts = new Map<unknown, string>([
  ['invited', "Only invited members who haven't yet joined"],
  ['current', 'Only current members who have joined this app'],
])

/** The criteria that all recipients of a notification meet, one per line. */
export function AudienceCriteria({intro, ids, names, usersOverrideOtherCriteria}: Props) {
  const users = ids.users.map(uid => fullName(names.users?.[uid]) || 'Unknown User')
  const accountTypes = ids.accountTypes.map(key => names.accountTypes?.[key]?.title || 'Unknown Account Type')
  const groups = ids.groups.map(id => names.groups?.[id]?.name || 'Unknown Group')
  const invitationText = invitationTexts.get(ids.invitationStatus)
  return (
    <>
      <Text>{intro}</Text>
      {users.length > 0 ? <Criterion label="Specific User" names={users} /> : null}
      {users.length > 0 && usersOverrideOtherCriteria ? null : (
        <>
          <Criterion label="Account Type" names={accountTypes} fallback="Any account type" />
          <Criterion label="Group" names={groups} fallback="Any group" />
          {invitationText ? (
            <Text>
              {'\n'}
              <Strong>Invitation Status:</Strong> {invitationText}
            </Text>
          ) : null}
        </>
      )}
    </>
  )
}

const Strong = ({children}: {children: string}) => <Text style={{fontWeight: 'bold'}}>{children}</Text>

const Criterion = ({label, names, fallback}: {label: string; names: string[]; fallback?: string}) => (
  <Text>
    {'\n'}
    <Strong>{`${label}${names.length === 1 ? '' : 's'}:`}</Strong> {names.join(', ') || fallback}
  </Text>
)
