import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'

/** Whether the viewer may edit members and read the internal notes about them. */
export const canManageMembers = () =>
  Database.userIsSuperAdmin() || Boolean(Rex.getSessionMemory('adminPrivileges')?.includes('ManageUsers'))
