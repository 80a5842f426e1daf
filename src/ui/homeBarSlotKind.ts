import type {PrivilegeKey} from '#/core/adminPrivileges'

export type HomeBarState = {
  customizing: boolean
  adminPrivileges?: PrivilegeKey[] | false
  wfChildren?: unknown[]
  wfChildrenLoading?: boolean
  /** Why the school service returned no children to a parent. */
  wfRefusal?: string
}

/**
 * What the home bar shows beside its `RightButton`: the button for the admin menu, or the one for a parent's children.
 */
export function homeBarSlotKind({
  customizing,
  adminPrivileges,
  wfChildren = [],
  wfChildrenLoading,
  wfRefusal,
}: HomeBarState) {
  const isAdmin = Boolean(adminPrivileges && adminPrivileges.length > 0)
  if (customizing) return 'nothing'
  if (isAdmin) return 'admin'
  if (wfChildrenLoading) return 'loading'
  return wfChildren.length > 0 || wfRefusal ? 'children' : 'nothing'
}
