import * as accountFields from '#/data/accountFields'
import * as accountTypes from '#/data/accountTypes'
import * as apps from '#/data/apps'
import * as base from '#/data/base'
import * as devices from '#/data/devices'
import * as globalUser from '#/data/globalUser'
import * as homePortals from '#/data/homePortals'
import * as inbox from '#/data/inbox'
import * as invitations from '#/data/invitations'
import * as members from '#/data/members'
import * as portals from '#/data/portals'
import * as signInChanges from '#/data/signInChanges'
import * as tasks from '#/data/tasks'
import * as userGroups from '#/data/userGroups'

/** Every read, write and cloud call, under one name. */
export const Database = {
  ...accountFields,
  ...accountTypes,
  ...apps,
  ...base,
  ...devices,
  ...globalUser,
  ...homePortals,
  ...inbox,
  ...invitations,
  ...members,
  ...portals,
  ...signInChanges,
  ...tasks,
  ...userGroups,
}
