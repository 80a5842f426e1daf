import {RefusedError} from '#/core/outcomes'
import {isSchoolEnabledAndConnected, ownChildren} from '#/people/connectedSchool'
import {Database} from '#/services/Database'
import {useRead} from '#/ui/reading'

async function fetchChildren() {
  if (!(await isSchoolEnabledAndConnected())) return {}
  return ownChildren().catch(error => {
    // The school doesn't know this member.
    if (error instanceof RefusedError) return {}
    throw error
  })
}

/**
 * The member's children at the connected school, and who pays for each of them: the member, another payer or nobody.
 */
export function useOwnFamily() {
  const children = useRead(fetchChildren, [])
  const {value} = children
  const payers = useRead(async () => {
    const entries = Object.keys(value ?? {}).map(async id => [id, await Database.fetchWFChildPayer(id)] as const)
    return Object.fromEntries(await Promise.all(entries))
  }, [value])
  return {children, list: Object.values(value ?? {}).flatMap(child => child ?? []), payers}
}
