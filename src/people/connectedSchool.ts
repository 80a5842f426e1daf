import {childrenOfAllSessions} from '#/core/childStatus'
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

const byId = <Entry extends {id: number}>(entries: Entry[]): Record<string, Entry | undefined> =>
  Object.fromEntries(entries.map(entry => [entry.id, entry]))

const childrenEver = async () => listIn(await Database.wfFetchChildren({sessionID: 'all'}))

/** Children of all sessions, by id. */
export const schoolChildren = async () => byId(await childrenEver())

/** The same as a list that tells who belongs to the current session. */
export async function schoolChildrenBySession() {
  const [current, all] = await Promise.all([Database.wfFetchChildren(), childrenEver()])
  return childrenOfAllSessions(listIn(current), all)
}

/** Classrooms by id. */
export const schoolClassrooms = async () => byId(listIn(await Database.wfFetchClassrooms()))
