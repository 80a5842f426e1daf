import {Text} from '#/ui/Text'
import type {AudienceNames} from './audienceNames'

type Props = {
  /** The text above the lines. */
  intro: string
  names: AudienceNames
  /** Named people hide all other criteria. */
  usersAlone?: boolean
}

/** What all recipients of a notification have in common, a line each. */
export const AudienceLines = ({intro, names: {users, accountTypes, groups, invitation}, usersAlone}: Props) => (
  <>
    <Text>{intro}</Text>
    {users.length > 0 ? <Line label="Specific User" names={users} /> : null}
    {users.length > 0 && usersAlone ? null : (
      <>
        <Line label="Account Type" names={accountTypes} otherwise="Any account type" />
        <Line label="Group" names={groups} otherwise="Any group" />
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

const Strong = ({children}: {children: string}) => <Text style={{fontWeight: 'bold'}}>{children}</Text>

const Line = ({label, names, otherwise}: {label: string; names: string[]; otherwise?: string}) => (
  <Text>
    {'\n'}
    <Strong>{`${label}${names.length === 1 ? '' : 's'}:`}</Strong> {names.join(', ') || otherwise}
  </Text>
)
