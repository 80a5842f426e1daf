import {inApp} from './paths'
import {anytime, asList, newKey, read, remove, replace, transactionAcrossReconnects} from './records'

/** A group that members join to be notified about its topic. */
export type UserGroup = {name?: string}

const allGroups = () => inApp('userGroups/all')
const displayOrder = () => inApp('userGroups/displayOrder')

export const getAllUserGroups = () => read<Record<string, UserGroup>>(allGroups())

export const getAllUserGroupsDisplayOrder = async () => asList(await read<string[]>(displayOrder()))

export const updateUserGroupName = (groupID: string, name: string) => replace(`${allGroups()}/${groupID}/name`, name)

/**
 * Changes the order in a transaction, so that concurrent changes stay: a group that is missing from the order isn't
 * offered anywhere. `update` must give the same result when it is applied twice.
 */
const changeOrder = (update: (stored: string[]) => string[]) =>
  transactionAcrossReconnects<string[]>(displayOrder(), stored => update(asList(stored)))

/**
 * Applies a new order to the stored groups. A group that somebody else has added meanwhile stays first, like all new
 * groups.
 */
const reorder = (stored: string[], newOrder: string[]) =>
  stored.length === 0
    ? newOrder
    : [...stored.filter(id => !newOrder.includes(id)), ...newOrder.filter(id => stored.includes(id))]

export const updateAllUserGroupsDisplayOrder = (ids: string[]) => changeOrder(stored => reorder(stored, ids))

export async function addUserGroup({name}: UserGroup) {
  const groups = allGroups()
  const id = newKey(groups)
  await Promise.all([
    anytime.replace(`${groups}/${id}`, {name}),
    changeOrder(stored => [id, ...stored.filter(other => other !== id)]),
  ])
}

/** Members keep the deleted group's id in their records. Code that reads these records ignores unknown ids. */
export async function deleteUserGroup(groupID: string) {
  await Promise.all([remove(`${allGroups()}/${groupID}`), changeOrder(stored => stored.filter(id => id !== groupID))])
}
