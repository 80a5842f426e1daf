import {useNames} from '#/people/useNames'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {useRead} from '#/ui/reading'

/**
 * The names of all groups, all account types and the members with the given ids. The screen doesn't wait for these
 * names, because only dialogs that the user opens later show them.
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
