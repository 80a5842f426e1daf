import type {Child} from '#/core/partnerRecords'
import type {Member} from '#/core/records'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'

// Data of the connected school at Wrenfield. The functions that read it reject if the school can't be reached.

export async function isSchoolConnected() {
  const {status} = await Database.wfCheckIntegrationStatus()
  return status === Glob.get('wfIntegrationStatuses').CONNECTED
}

/** Whether this app can be connected to a school, and is connected now. */
export const isSchoolEnabledAndConnected = async () =>
  Boolean(Rex.getConfig()?.wrenfieldIntegrationEnabled) && isSchoolConnected()

export const byId = <Entry extends {id: number}>(entries: Entry[] = []): Record<string, Entry | undefined> =>
  Object.fromEntries(entries.map(entry => [entry.id, entry]))

/** Children of all school years ("sessions"), by id. */
export const schoolChildren = async () => byId((await Database.wfFetchChildren({sessionID: 'all'})).data)

export type SchoolChild = Child & {isCurrentSession: boolean}

/** All children as a list, those of the current school year first. */
export async function listSchoolChildren(): Promise<SchoolChild[]> {
  const [{data: current = []}, others] = await Promise.all([Database.wfFetchChildren(), schoolChildren()])
  for (const {id} of current) delete others[id]
  return [
    ...current.map(child => ({...child, isCurrentSession: true})),
    ...Object.values(others).flatMap(child => (child ? {...child, isCurrentSession: false} : [])),
  ]
}

/** Classrooms by id. */
export const schoolClassrooms = async () => byId((await Database.wfFetchClassrooms()).data)

// The functions below are for parents, who may only read the data of their own children.

/**
 * Whether to fetch a member's children from the connected school. This is the case for:
 * - members who are linked to a person at the school
 * - all parents in this app. If a parent isn't linked, the server refuses the request and says what to do
 */
export async function shouldFetchChildren({type = '', wfIDs}: Pick<Member, 'type' | 'wfIDs'>) {
  if (wfIDs?.wfUserID) return true
  if (!type || !Rex.getConfig()?.wrenfieldIntegrationEnabled) return false
  const {wfRole = type} = (await Database.fetchAccountTypeDetails(type)) ?? {}
  return wfRole === 'parent'
}

export const ownChildren = async () => byId((await Database.wfFetchOwnChildren()).data)

export const ownClassrooms = async () => byId((await Database.wfFetchOwnClassrooms()).data)
