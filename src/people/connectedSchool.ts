import type {Child} from '#/core/partnerRecords'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'

// What the school at Wrenfield tells of itself, once an app is connected to it. A question without an answer rejects.

export async function isSchoolConnected() {
  const {status} = await Database.wfCheckIntegrationStatus()
  return status === Glob.get('wfIntegrationStatuses').CONNECTED
}

type Reply<Entry> = {success?: boolean; message?: string; data?: Entry[]}

function listIn<Entry>({success, message, data = []}: Reply<Entry>) {
  if (success === false) throw new Error(message)
  return data
}

export const byId = <Entry extends {id: number}>(entries: Entry[] = []): Record<string, Entry | undefined> =>
  Object.fromEntries(entries.map(entry => [entry.id, entry]))

/** Children of all sessions, by id. */
export const schoolChildren = async () => byId(listIn(await Database.wfFetchChildren({sessionID: 'all'})))

type SchoolChild = Child & {isCurrentSession: boolean}

/** The same as a list: first the children of the current session, as it has them, then the others. */
export async function schoolChildrenBySession(): Promise<SchoolChild[]> {
  const [reply, others] = await Promise.all([Database.wfFetchChildren(), schoolChildren()])
  const current = listIn(reply)
  for (const {id} of current) delete others[id]
  return [
    ...current.map(child => ({...child, isCurrentSession: true})),
    ...Object.values(others).flatMap(child => (child ? {...child, isCurrentSession: false} : [])),
  ]
}

/** Classrooms by id. */
export const schoolClassrooms = async () => byId(listIn(await Database.wfFetchClassrooms()))

// The same of a parent's own children: only admins may ask for everybody's.

export const ownChildren = async () => byId(listIn(await Database.wfFetchOwnChildren()))

export const ownClassrooms = async () => byId(listIn(await Database.wfFetchOwnClassrooms()))
