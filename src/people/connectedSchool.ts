import type {Child} from '#/core/partnerRecords'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'

// What the school at Wrenfield tells of itself, once an app is connected to it. A question without an answer rejects.

export async function isSchoolConnected() {
  const {status} = await Database.wfCheckIntegrationStatus()
  return status === Glob.get('wfIntegrationStatuses').CONNECTED
}

type Reply<Entry> = {success?: boolean; message?: string; data?: Entry[]}

function byId<Entry extends {id: number}>({success, message, data = []}: Reply<Entry>) {
  if (success === false) throw new Error(message)
  return Object.fromEntries(data.map(entry => [entry.id, entry])) as Record<string, Entry | undefined>
}

/** Children of all sessions, by id. */
export const schoolChildren = async () => byId(await Database.wfFetchChildren({sessionID: 'all'}))

export type SchoolChild = Child & {isCurrentSession: boolean}

/** The same as a list, telling who belongs to the current session. */
export async function schoolChildrenBySession(): Promise<SchoolChild[]> {
  const [current, all] = await Promise.all([Database.wfFetchChildren().then(byId<Child>), schoolChildren()])
  return Object.values({...all, ...current}).flatMap(child =>
    child ? {...child, isCurrentSession: child.id in current} : [],
  )
}

/** Classrooms by id. */
export const schoolClassrooms = async () => byId(await Database.wfFetchClassrooms())
