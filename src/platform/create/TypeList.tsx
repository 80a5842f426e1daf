/*
 * Lists the possible purposes of an app as buttons. The parent owns `listed`: the buttons for
 * organizations and for something else ask it through `onShow` for another list, while the buttons
 * for a type report the whole type through `onSelect`. Games have a callback of their own.
 */
import type {CommunityType} from '#/core/communityTypes'
import {iconIDs} from '#/core/icons'
import {Glob} from '#/services/Glob'
import {CreationButton} from './CreationButton'

export type ListedTypes = 'overview' | 'orgs' | 'all'

type Props = {
  listed: ListedTypes
  onShow: (list: ListedTypes) => void
  onSelect: (type: CommunityType) => void
  onSelectGame: () => void
}

/**
 * Keys for `Glob.getCommunityType`, in the order in which their buttons appear.
 */
const organizations = ['clubTeam', 'neighborhood', 'town', 'faithGroup', 'enterpriseTeam', 'conference']

/** The types of communities that an app can be for: an overview, the organizations among them, or all. */
export function TypeList({listed, onShow, onSelect, onSelectGame}: Props) {
  // Without a text, the button shows the type's own name.
  const typeButton = (key: string, text?: string) => {
    const type = Glob.getCommunityType(key)
    return <CreationButton key={key} text={text ?? type.name} icon={type.icon} onPress={() => onSelect(type)} />
  }
  const somethingElse = (
    <CreationButton text="Something else" icon={Glob.getCommunityType('other').icon} onPress={() => onShow('all')} />
  )

  if (listed === 'all') return Glob.getAllCommunityTypes().map(({key}) => typeButton(key))
  // The arrow function around `typeButton` matters: passed to `map` directly, it would get the
  // index as its `text`, and the first label would be 0.
  if (listed === 'orgs') {
    return (
      <>
        {organizations.map(key => typeButton(key))}
        {somethingElse}
      </>
    )
  }
  return (
    <>
      {typeButton('company', 'My business/company')}
      <CreationButton text="My organization/community" icon="people" onPress={() => onShow('orgs')} />
      {typeButton('school', 'My school/college')}
      {typeButton('project', 'A personal project')}
      <CreationButton text="A mobile game" icon={iconIDs['game-controller']} onPress={onSelectGame} />
      {somethingElse}
    </>
  )
}
