import type {AccountType} from '#/core/records'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'

async function readAccountType() {
  let key = ''
  const [types] = await Promise.all([
    Database.fetchAllAccountTypeDetails(),
    Database.listenUserType((type = '') => {
      key = type
    }),
  ])
  return types?.[key]
}

/** The account types that this one may write to, or "everybody"; undefined where it may write to nobody. */
function chatPermissionOf(type?: AccountType) {
  const permissions = type?.chatPermissions
  const isNobody = typeof permissions === 'object' && !Object.values(permissions.accountTypes ?? {}).some(Boolean)
  return permissions && !isNobody ? permissions : undefined
}

/** Whom the member's account type may write to. */
export const useChatPermission = () => chatPermissionOf(useRead(readAccountType, []).value)
