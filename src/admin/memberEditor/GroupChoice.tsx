import type {Member} from '#/core/records'
import {Database} from '#/services/Database'
import {Multiselect} from '#/ui/Multiselect'
import {Text} from '#/ui/Text'
import type {Edit} from './useEditedMember'

type Props = {
  user: Member
  edit: Edit
  isEditable: boolean
  groups: {key: string; name: string}[]
}

export function GroupChoice({user, edit, isEditable, groups}: Props) {
  const toggle = (groupId: string, active: boolean) => {
    const {[groupId]: _, ...others} = user.groups ?? {}
    const newGroups: Member['groups'] = active ? {...others, [groupId]: true} : others
    edit({
      fields: {groups: newGroups},
      store: (...member) => Database.setUserGroup(groupId, active, ...member),
      event: 'touch_manageUser_toggleGroup',
      details: {groupId, active},
    })
  }

  if (groups.length === 0) return <Text>Your app has no groups configured.</Text>
  return (
    <Multiselect
      editable={isEditable}
      items={groups.map(({key, name}) => ({key, value: Boolean(user.groups?.[key]), text: name}))}
      onToggle={toggle}
    />
  )
}
