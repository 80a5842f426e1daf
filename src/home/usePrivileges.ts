import {useEffect, useMemo} from 'react'
import type {PrivilegeKey} from '#/core/adminPrivileges'
import type {Member} from '#/core/records'
import {Rex} from '#/services/Rex'

/** What the member may do in this app, unless they look at it as others do. Other screens find it in the session. */
export function usePrivileges(member: Member | undefined, viewsAsMember: boolean) {
  const stored = viewsAsMember ? undefined : member?.privileges
  const privileges = useMemo(() => (Object.keys(stored ?? {}) as PrivilegeKey[]).sort(), [stored])
  useEffect(() => Rex.setSessionMemory('adminPrivileges', privileges), [privileges])
  return privileges
}
