import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'

/**
 * Whether the viewer may edit members and read the internal notes about them. The platform's staff ("super admins") may
 * do so in every app.
 */
export const canManageMembers = () =>
  Database.userIsSuperAdmin() || Boolean(Rex.getSessionMemory('adminPrivileges')?.includes('ManageUsers'))
