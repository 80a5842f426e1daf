import {allAdminPrivileges, offeredPrivileges, type PrivilegeKey} from '#/core/adminPrivileges'
import type {Member, Privileges} from '#/core/records'
import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Checkbox} from '#/ui/Checkbox'
import {Multiselect} from '#/ui/Multiselect'
import {allOf, holdsAll, withPrivilege} from './privileges'
import type {Edit} from './useEditedMember'

type Props = {user: Member; edit: Edit; isEditable: boolean}

/** What the member may do as an admin. */
export function PrivilegeChoice({user: {privileges}, edit, isEditable}: Props) {
  const offered = offeredPrivileges(Rex.getConfig() ?? {})

  const change = (to: Privileges | undefined, event: string, details: object) =>
    edit({
      fields: {privileges: to},
      store: (...whose) => Database.setUserPrivileges(to ?? null, ...whose),
      event,
      details,
    })
  const toggle = (privilegeId: string, active: boolean) =>
    change(withPrivilege(privileges, privilegeId as PrivilegeKey, active), 'touch_manageUser_togglePrivilege', {
      privilegeId,
      active,
    })
  const toggleAll = (active: boolean) =>
    change(active ? allOf(offered) : undefined, 'touch_manageUser_toggleAllPrivileges', {active})

  return (
    <>
      <Checkbox
        text="All superpowers"
        textStyle={{fontWeight: 'bold'}}
        checked={holdsAll(privileges, offered)}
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
