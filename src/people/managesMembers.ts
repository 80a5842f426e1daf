import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'

/** Whether the viewer may change members, and read what the office notes about them. */
export const managesMembers = () =>
  Database.userIsSuperAdmin() || Boolean(Rex.getSessionMemory('adminPrivileges')?.includes('ManageUsers'))
