import type {UserGroup} from '#/data/userGroups'

/** The groups that people can choose, in their order. One that was only just added has no name yet. */
export const namedGroups = (groups: Record<string, UserGroup> | null, order: string[]) =>
  order.flatMap(key => {
    const name = groups?.[key]?.name
    return name ? [{key, name}] : []
  })
