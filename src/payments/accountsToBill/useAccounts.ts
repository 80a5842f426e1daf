import {fullName, sortByName, wfFullName} from '#/core/names'
import {hasSchool, schoolClassrooms} from '#/people/connectedSchool'
import {useChildPayers} from '#/people/useChildPayers'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {forOffice} from '../forOffice'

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
  // While it doesn't answer, members can be billed all the same.
  const school = useRead(hasSchool, [])
  const isConnected = school.value === true
  const children = useRead(async () => (isConnected ? readChildren() : []), [isConnected])
  const classrooms = useRead(async () => (isConnected ? schoolClassrooms() : undefined), [isConnected])
  // A colleague may give a child another payer while somebody chooses.
  const profiles = useChildPayers(members)
  return {members, methods, school, children, classrooms, profiles}
}

export type Accounts = ReturnType<typeof useAccounts>
