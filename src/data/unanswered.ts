import {generateRandomCode} from '#/core/chance'
import {getDatabaseAppID} from '#/core/currentApp'
import {dropText, keepText, keptTexts} from '#/device/keptTexts'
import {getUserID} from './signIn'

/** What must be done once, until it is known how it went. */
export type Act = {
  name: string
  /** Shown to the server each time: it answers a repeated request as the first time, and does nothing twice. */
  key: string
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

/** The name of the draft that an act carries out, or a key that its caller keeps until all of it is over. */
export type Once = string | {key: string}

/** Whoever uses this device next, or another app, has nothing to do with it. */
export const nameOf = (once: Once) =>
  `${getUserID() ?? ''} ${getDatabaseAppID()} ${typeof once === 'string' ? once : once.key}`

/**
 * The act of that name while its outcome is open, else a new one. So a changed request keeps the key of the earlier one,
 * and only one of them is done.
 */
export async function beginAct(name: string, once: Once) {
  if (typeof once === 'object') return {act: {name, key: once.key, at: 0}, isNew: true}
  const acts = await all()
  const earlier = acts.get(name)
  const act: Act = {name, key: earlier?.key ?? generateRandomCode(26), at: Date.now()}
  acts.set(name, act)
  // Whoever closes the app before the answer comes finds it again. Without room for it, only this run knows it.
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
