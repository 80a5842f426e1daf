import {useEffect, useMemo} from 'react'
import type {PrivilegeKey} from '#/core/adminPrivileges'
import type {Member} from '#/core/records'
import {Rex} from '#/services/Rex'

/**
 * The privileges of an admin in this app, or none while they view it as a member. Also stores them in the session
 * memory, where other screens read them.
 */
export function useUpdateSessionPrivileges(member: Member | undefined, isMemberView: boolean) {
  const stored = isMemberView ? undefined : member?.privileges
  const privileges = useMemo(() => (Object.keys(stored ?? {}) as PrivilegeKey[]).sort(), [stored])
  useEffect(() => Rex.setSessionMemory('adminPrivileges', privileges), [privileges])
  return privileges
}
