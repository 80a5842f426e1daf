import {fullName, sortByName, wfFullName} from '#/core/names'
import {isSchoolEnabledAndConnected, schoolClassrooms} from '#/people/connectedSchool'
import {useChildPayers} from '#/people/useChildPayers'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'
import {rejectUnlessPaymentsAdmin} from '../rejectUnlessPaymentsAdmin'

/** Children of the current school year ("session"), including those who have left or haven't started yet. */
async function readChildren() {
  const {data = []} = await Database.wfFetchChildren()
  return sortByName(data, wfFullName).map(child => ({...child, isCurrentSession: true}))
}

/**
 * Loads everybody who can be billed, with their payment methods. If the app isn't connected to a school, `children` and
 * `classrooms` stay empty.
 */
export function useAccounts() {
  const members = useRead(
    async () => sortByName((await rejectUnlessPaymentsAdmin(Database.fetchAllUsers())) ?? [], fullName),
    [],
  )
  const methods = useRead(
    async () => (await Database.stripeConnectedAccountFetchCustomersDefaultPaymentMethods()).customers,
    [],
  )
  // Read separately from the members, so that they can be billed even if the school can't be reached.
  const schoolConnection = useRead(isSchoolEnabledAndConnected, [])
  const isConnected = schoolConnection.value === true
  const children = useRead(async () => (isConnected ? readChildren() : []), [isConnected])
  const classrooms = useRead(async () => (isConnected ? schoolClassrooms() : undefined), [isConnected])
  // Live data, since a colleague may assign another payer while the admin is selecting.
  const childPayers = useChildPayers(members)
  return {members, methods, schoolConnection, children, classrooms, childPayers}
}

export type Accounts = ReturnType<typeof useAccounts>
