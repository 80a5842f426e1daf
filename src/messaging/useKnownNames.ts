import {useNames} from '#/people/useNames'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {useRead} from '#/ui/reading'

/** Groups, account types and these members by their ids. Nobody waits for them: they name what is asked for later. */
export function useKnownNames(userIDs: string[]) {
  const groups = useRead(Database.getAllUserGroups, [])
  const accountTypes = useRead(Database.fetchAllAccountTypeDetails, [])
  // Only staff see the names of the platform's staff.
  const isHidden = (uid: string) => !Database.userIsSuperAdmin() && Glob.get('superAdminUserIDs').includes(uid)
  const users = useNames(userIDs.filter(uid => !isHidden(uid)))
  return {groups: groups.value, accountTypes: accountTypes.value, users}
}

/** The same, as far as it has been read. */
export type KnownNames = Partial<ReturnType<typeof useKnownNames>>
