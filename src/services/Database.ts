import * as accountTypes from '#/data/accountTypes'
import * as apps from '#/data/apps'
import * as base from '#/data/base'
import * as devices from '#/data/devices'
import * as globalUser from '#/data/globalUser'
import * as homePortals from '#/data/homePortals'
import * as inbox from '#/data/inbox'
import * as members from '#/data/members'
import * as portals from '#/data/portals'
import * as tasks from '#/data/tasks'

/** Every read, write and cloud call, under one name. */
export const Database = {
  ...accountTypes,
  ...apps,
  ...base,
  ...devices,
  ...globalUser,
  ...homePortals,
  ...inbox,
  ...members,
  ...portals,
  ...tasks,
}
