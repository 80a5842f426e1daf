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

/** Returns the account types that members of this type may write to, or true for everybody. Undefined: nobody. */
function chatPermissionOf(type?: AccountType) {
  const permissions = type?.chatPermissions
  const isNobody = typeof permissions === 'object' && !Object.values(permissions.accountTypes ?? {}).some(Boolean)
  return permissions && !isNobody ? permissions : undefined
}

/** To whom the member may write, according to their account type. */
export const useChatPermission = () => chatPermissionOf(useRead(readAccountType, []).value)
