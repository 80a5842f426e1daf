import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import type {KnownNames} from './audienceNames'

const readUsers = async () => Object.fromEntries(((await Database.fetchAllUsers()) ?? []).map(user => [user.uid, user]))

/** Groups, account types and members by their ids. Nobody waits for them: they name what is asked for later. */
export function useKnownNames(): KnownNames {
  const groups = useRead(Database.getAllUserGroups, [])
  const accountTypes = useRead(Database.fetchAllAccountTypeDetails, [])
  const users = useRead(readUsers, [])
  return {groups: groups.value, accountTypes: accountTypes.value, users: users.value}
}
