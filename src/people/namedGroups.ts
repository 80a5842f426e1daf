import type {UserGroup} from '#/data/userGroups'

/** The groups that people can choose, in their stored order. New groups without a name are left out. */
export const namedGroups = (groups: Record<string, UserGroup> | null, order: string[]) =>
  order.flatMap(key => {
    const name = groups?.[key]?.name
    return name ? [{key, name}] : []
  })
