import {generateRandomCode} from '#/core/chance'
import {getDatabaseAppID} from '#/core/currentApp'
import type {EndpointName} from '#/core/endpoints'
import {dropText, keepText, keptTexts} from '#/device/keptTexts'
import {getUserID} from './signIn'

/** A request that must be carried out once, until it is known how it went. */
export type Act = {
  name: string
  /** Shown to the server each time: it answers a repeated one as the first time, and does nothing twice. */
  key: string
  endpoint: EndpointName
  isSigned: boolean
  body: string
  at: number
}

const start = 'unanswered-'

/** The server remembers its answers longer than this. */
const longest = 3 * 24 * 60 * 60 * 1000

async function recall() {
  const acts = new Map<string, Act>()
  for (const [place, text] of await keptTexts(start).catch(() => [])) {
    const act = JSON.parse(text) as Act
    if (act.at > Date.now() - longest) acts.set(act.name, act)
    else void dropText(place)
  }
  return acts
}

let recalled: ReturnType<typeof recall> | undefined
const all = () => {
  recalled ??= recall()
  return recalled
}

/** Whoever uses this device next, or another app, has nothing to do with it. */
const whose = () => `${getUserID() ?? ''} ${getDatabaseAppID()} `

type Request = Pick<Act, 'endpoint' | 'isSigned' | 'body'>

/** The name of the draft that an act carries out, or a key that its caller keeps until all of it is over. */
export type Once = string | {key: string}

/** Without a name of its own, the same request is the same act. */
export const nameOf = ({endpoint, body}: Request, once: Once = `${endpoint} ${body}`) =>
  whose() + (typeof once === 'string' ? once : once.key)

/**
 * The act that a request belongs to: the one of that name while its outcome is open, else a new one. A changed request
 * keeps the key of the earlier one, so that only one of them is done.
 */
export async function beginAct(request: Request, name: string, once?: Once) {
  const given = typeof once === 'object' ? once.key : undefined
  const acts = await all()
  const earlier = acts.get(name)
  const act: Act = {...request, name, key: given ?? earlier?.key ?? generateRandomCode(26), at: Date.now()}
  acts.set(name, act)
  // Who closes the app before the answer comes finds it again. Without room for it, only this run of the app knows it.
  await keepText(start + act.key, JSON.stringify(act)).catch(() => {})
  return {act, isNew: !earlier}
}

export async function endAct({name, key}: Act) {
  const acts = await all()
  if (acts.get(name)?.key === key) acts.delete(name)
  await dropText(start + key).catch(() => {})
}

/** The next person on a shared device must not find there what somebody wrote. */
export async function forgetActs() {
  for (const act of [...(await all()).values()]) await endAct(act)
}

/** Those of this person in this app whose names begin so. */
export async function openActs(once: string) {
  const named = whose() + once
  return [...(await all()).values()].filter(({name}) => name.startsWith(named))
}
