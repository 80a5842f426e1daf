import type {CommunityType} from '#/core/communityTypes'
import {icons} from '#/core/icons'
import {Glob} from '#/services/Glob'
import {CreationButton} from './CreationButton'

export type Shown = 'overview' | 'orgs' | 'all'

type Props = {shown: Shown; show: (list: Shown) => void; onSelect: (type: CommunityType) => void; onGame: () => void}

const organizations = ['clubTeam', 'neighborhood', 'town', 'faithGroup', 'enterpriseTeam', 'conference']

/** What an app can be for: an overview, the types of organizations, or all types. */
export function TypeList({shown, show, onSelect, onGame}: Props) {
  const kind = (key: string, text?: string) => {
    const type = Glob.getCommunityType(key)
    return <CreationButton key={key} text={text ?? type.name} icon={type.icon} onPress={() => onSelect(type)} />
  }
  const somethingElse = (
    <CreationButton text="Something else" icon={Glob.getCommunityType('other').icon} onPress={() => show('all')} />
  )

  if (shown === 'all') return Glob.getAllCommunityTypes().map(({key}) => kind(key))
  if (shown === 'orgs') {
    return (
      <>
        {organizations.map(key => kind(key))}
        {somethingElse}
      </>
    )
  }
  return (
    <>
      {kind('company', 'My business/company')}
      <CreationButton text="My organization/community" icon="people" onPress={() => show('orgs')} />
      {kind('school', 'My school/college')}
      {kind('project', 'A personal project')}
      <CreationButton text="A mobile game" icon={icons['game-controller']} onPress={onGame} />
      {somethingElse}
    </>
  )
}
