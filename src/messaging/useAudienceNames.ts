import {useNames} from '#/people/useNames'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {useRead} from '#/ui/reading'

/**
 * Names of groups, account types and these members, by id. Dialogs about recipients need them. They may load after the
 * screen, since these dialogs open later.
 */
export function useAudienceNames(userIDs: string[]) {
  const groups = useRead(Database.getAllUserGroups, [])
  const accountTypes = useRead(Database.fetchAllAccountTypeDetails, [])
  // Only staff may see the names of the platform's staff.
  const isHidden = (uid: string) => !Database.userIsSuperAdmin() && Glob.get('superAdminUserIDs').includes(uid)
  const users = useNames(userIDs.filter(uid => !isHidden(uid)))
  return {groups: groups.value, accountTypes: accountTypes.value, users}
}

/** The names that have loaded so far. */
export type AudienceNames = Partial<ReturnType<typeof useAudienceNames>>
