import {allAdminPrivileges, offeredPrivileges, type PrivilegeKey} from '#/core/adminPrivileges'
import type {Member, Privileges} from '#/core/records'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {Checkbox} from '#/ui/Checkbox'
import {Multiselect} from '#/ui/Multiselect'
import {allPrivileges, hasAllPrivileges, withPrivilege} from './privileges'
import type {Change, Edit} from './useEditedMember'

type Props = {user: Member; edit: Edit; isEditable: boolean; lastWarning?: string}

/** The member's admin privileges. */
export function PrivilegeChoice({user: {uid, privileges}, edit, isEditable, lastWarning}: Props) {
  const offered = offeredPrivileges(Rex.getConfig() ?? {})

  const change = (to: Privileges | undefined, how: Omit<Change, 'fields'>) => {
    const store = () => edit({fields: {privileges: to}, ...how})
    const revokesOwnAccess = privileges?.ManageUsers && !to?.ManageUsers && uid === Firebase.getUserID()
    if (!revokesOwnAccess) return store()
    Util.alert(
      'Give up your own key?',
      lastWarning ?? `Without "${allAdminPrivileges.ManageUsers.name}" you can't give yourself any superpower again.`,
      [{text: 'Cancel'}, {text: 'Give it up', onPress: store}],
    )
  }
  const toggle = (privilegeId: string, active: boolean) =>
    change(withPrivilege(privileges, privilegeId as PrivilegeKey, active), {
      store: (...whose) => Database.setUserPrivilege(privilegeId as PrivilegeKey, active, ...whose),
      event: 'touch_manageUser_togglePrivilege',
      details: {privilegeId, active},
    })
  const toggleAll = (active: boolean) => {
    const all = active ? allPrivileges(offered) : undefined
    change(all, {
      store: (...whose) => Database.setUserPrivileges(all ?? null, ...whose),
      event: 'touch_manageUser_toggleAllPrivileges',
      details: {active},
    })
  }

  return (
    <>
      <Checkbox
        text="All superpowers"
        textStyle={{fontWeight: 'bold'}}
        checked={hasAllPrivileges(privileges, offered)}
        disabled={!isEditable}
        onChange={toggleAll}
      />
      <Multiselect
        editable={isEditable}
        items={offered.map(key => ({
          key,
          value: Boolean(privileges?.[key]),
          text: allAdminPrivileges[key].name,
        }))}
        onToggle={toggle}
      />
    </>
  )
}
