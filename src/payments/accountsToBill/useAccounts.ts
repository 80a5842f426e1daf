import {fullName, sortByName, wfFullName} from '#/core/names'
import {hasSchool, schoolClassrooms} from '#/people/connectedSchool'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {forOffice} from '../forOffice'

/** While the school doesn't answer, members can be billed all the same. */
const findSchool = () => hasSchool().catch(() => false)

/** Children of this session, also those who have left since or are still to come. */
async function readChildren() {
  const {data = []} = await Database.wfFetchChildren()
  return sortByName(data, wfFullName).map(child => ({...child, isCurrentSession: true}))
}

/** Everybody who can be billed, with how they pay. What only a connected school has stays empty without one. */
export function useAccounts() {
  const members = useRead(async () => sortByName((await forOffice(Database.fetchAllUsers())) ?? [], fullName), [])
  const methods = useRead(
    async () => (await Database.stripeConnectedAccountFetchCustomersDefaultPaymentMethods()).customers,
    [],
  )
  const isConnected = useRead(findSchool, []).value === true
  const children = useRead(async () => (isConnected ? readChildren() : []), [isConnected])
  const classrooms = useRead(async () => (isConnected ? schoolClassrooms() : undefined), [isConnected])
  const profiles = useRead(async () => (isConnected ? Database.fetchAllWFChildrenData() : null), [isConnected])
  return {members, methods, isConnected, children, classrooms, profiles}
}

export type Accounts = ReturnType<typeof useAccounts>
