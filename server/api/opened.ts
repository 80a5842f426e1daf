import type {Records, World} from './contract.ts'
import type {Changes} from './inbox.ts'

const day = 24 * 3600_000

type Opened = Record<string, {app?: number; types?: Record<string, number>}>

/**
 * Notes what a passcode or an invitation has opened for an account: the access rules look here when somebody joins a
 * private app or takes a locked account type. It holds for a day, so that who is removed later needs a code again.
 */
export function openFor(
  {records, now}: World,
  appID: string,
  uid: string,
  {app, type}: {app?: true; type?: string | undefined},
) {
  const at = now().getTime()
  const changes: Changes = {}
  for (const [path, time] of timesIn(records, appID)) if (time < at - day) changes[path] = null
  if (app) changes[`/opened/${appID}/${uid}/app`] = at
  if (type) changes[`/opened/${appID}/${uid}/types/${type}`] = at
  records.update(changes)
}

function* timesIn(records: Records, appID: string): Generator<[path: string, time: number]> {
  for (const [uid, {app, types}] of Object.entries((records.get(`/opened/${appID}`) ?? {}) as Opened)) {
    const theirs = `/opened/${appID}/${uid}`
    if (app) yield [`${theirs}/app`, app]
    for (const [type, time] of Object.entries(types ?? {})) yield [`${theirs}/types/${type}`, time]
  }
}
