import type {AccountType} from '#/core/records'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'

async function readAccountType() {
  const [types, member] = await Promise.all([Database.fetchAllAccountTypeDetails(), Database.fetchAllUserData()])
  return types?.[member?.type ?? '']
}

/**
 * Returns whom members of this type may write to:
 * - true: everybody,
 * - an object: members of these account types,
 * - undefined: nobody.
 */
function chatPermissionOf(type?: AccountType) {
  const permissions = type?.chatPermissions
  const isNobody = typeof permissions === 'object' && !Object.values(permissions.accountTypes ?? {}).some(Boolean)
  return permissions && !isNobody ? permissions : undefined
}

/** The people whom the member may write to, which depends on the member's account type: see `chatPermissionOf`. */
export const useChatPermission = () => chatPermissionOf(useRead(readAccountType, []).value)
