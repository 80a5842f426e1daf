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

type Props = {user: Member; edit: Edit; isEditable: boolean; lastAdminWarning?: string}

/** The member's admin privileges. */
export function PrivilegeChoice({user: {uid, privileges}, edit, isEditable, lastAdminWarning}: Props) {
  const offeredKeys = offeredPrivileges(Rex.getConfig() ?? {})

  const change = (newPrivileges: Privileges | undefined, options: Omit<Change, 'fields'>) => {
    const apply = () => edit({fields: {privileges: newPrivileges}, ...options})
    const revokesOwnAccess = privileges?.ManageUsers && !newPrivileges?.ManageUsers && uid === Firebase.getUserID()
    if (!revokesOwnAccess) return apply()
    Util.alert(
      'Give up your own key?',
      lastAdminWarning ??
        `Without "${allAdminPrivileges.ManageUsers.name}" you can't give yourself any superpower again.`,
      [{text: 'Cancel'}, {text: 'Give it up', onPress: apply}],
    )
  }
  const toggle = (privilegeId: string, active: boolean) =>
    change(withPrivilege(privileges, privilegeId as PrivilegeKey, active), {
      store: (...member) => Database.setUserPrivilege(privilegeId as PrivilegeKey, active, ...member),
      event: 'touch_manageUser_togglePrivilege',
      details: {privilegeId, active},
    })
  const toggleAll = (active: boolean) => {
    const all = active ? allPrivileges(offeredKeys) : undefined
    change(all, {
      store: (...member) => Database.setUserPrivileges(all ?? null, ...member),
      event: 'touch_manageUser_toggleAllPrivileges',
      details: {active},
    })
  }

  return (
    <>
      <Checkbox
        text="All superpowers"
        textStyle={{fontWeight: 'bold'}}
        checked={hasAllPrivileges(privileges, offeredKeys)}
        disabled={!isEditable}
        onChange={toggleAll}
      />
      <Multiselect
        editable={isEditable}
        items={offeredKeys.map(key => ({
          key,
          value: Boolean(privileges?.[key]),
          text: allAdminPrivileges[key].name,
        }))}
        onToggle={toggle}
      />
    </>
  )
}
