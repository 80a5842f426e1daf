import type {Child} from '#/core/partnerRecords'
import type {Member} from '#/core/records'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'

// What the connected school at Wrenfield says about itself. All of these reject when it doesn't answer.

export async function isSchoolConnected() {
  const {status} = await Database.wfCheckIntegrationStatus()
  return status === Glob.get('wfIntegrationStatuses').CONNECTED
}

/** Whether this app works with a school, and is connected to it now. */
export const hasSchool = async () => Boolean(Rex.getConfig()?.wrenfieldIntegrationEnabled) && isSchoolConnected()

export const byId = <Entry extends {id: number}>(entries: Entry[] = []): Record<string, Entry | undefined> =>
  Object.fromEntries(entries.map(entry => [entry.id, entry]))

/** Children of all sessions, by id. */
export const schoolChildren = async () => byId((await Database.wfFetchChildren({sessionID: 'all'})).data)

export type SchoolChild = Child & {isCurrentSession: boolean}

/** All children as a list: those of the current session first. */
export async function schoolChildrenBySession(): Promise<SchoolChild[]> {
  const [{data: current = []}, others] = await Promise.all([Database.wfFetchChildren(), schoolChildren()])
  for (const {id} of current) delete others[id]
  return [
    ...current.map(child => ({...child, isCurrentSession: true})),
    ...Object.values(others).flatMap(child => (child ? {...child, isCurrentSession: false} : [])),
  ]
}

/** Classrooms by id. */
export const schoolClassrooms = async () => byId((await Database.wfFetchClassrooms()).data)

// For parents, who may only ask for their own children.

/**
 * Whether a member may have children at a connected school: as somebody whom it knows, or as a parent here. To a parent
 * whom it doesn't know it says what helps.
 */
export async function mayHaveChildren({type = '', wfIDs}: Pick<Member, 'type' | 'wfIDs'>) {
  if (wfIDs?.wfUserID) return true
  if (!type || !Rex.getConfig()?.wrenfieldIntegrationEnabled) return false
  const {wfRole = type} = (await Database.fetchAccountTypeDetails(type)) ?? {}
  return wfRole === 'parent'
}

export const ownChildren = async () => byId((await Database.wfFetchOwnChildren()).data)

export const ownClassrooms = async () => byId((await Database.wfFetchOwnClassrooms()).data)
