import type {PrivilegeKey} from './adminPrivileges'
import {productColors} from './productColors'
import type {GlobalConfig, InboxEntry, MetaApp, Portal} from './records'
import type {TutorialTask} from './tutorialTasks'

// State that many screens share. It exists only in memory and is never stored on the device.

const defaultConfig: GlobalConfig = {
  colors: {primary: productColors.vantiloColor, navbar: productColors.vantiloColor},
  names: {full: '', nickname: ''},
}

/** Getter and setter of a shared value. */
function sharedValue<Value>(value: Value) {
  let current = value
  const replace = (next: Value) => {
    current = next
  }
  return [() => current, replace] as const
}

export const [getLoginStatus, setLoginStatus] = sharedValue<boolean>(false)
/** Key of the member's account type; "" until it is loaded. */
export const [getUserType, setUserType] = sharedValue<string>('')
export const [getHomePortals, updateHome] = sharedValue<Portal[]>([])
export const [getAllPortals, setAllPortals] = sharedValue<Portal[]>([])
export const [getMetaApp, setMetaApp] = sharedValue<MetaApp | null>(null)
/** Settings of the current app; null if none are stored. */
export const [getConfig, setConfig] = sharedValue<GlobalConfig | null>(defaultConfig)
export const resetConfig = () => setConfig(defaultConfig)

type SessionMemory = {
  adminPrivileges: PrivilegeKey[]
  newNotification: InboxEntry | null
  currentTutorialTask: {
    task: TutorialTask
    privilege: PrivilegeKey | 'INVITE_MEMBERS' | 'MAKE_NEW_SCREEN' | '(NONE)'
  } | null
  covid19FormStatus: string
  covid19VaccineStatus: string
  newAppType: string
  newAppPortals: Portal[]
}

const memory: Partial<SessionMemory> = {}
const expiry = new Map<keyof SessionMemory, number>()

/** The value expires after the given seconds, or stays until the program ends. */
export function setSessionMemory<Key extends keyof SessionMemory>(
  key: Key,
  value: SessionMemory[Key],
  seconds?: number | null,
) {
  memory[key] = value
  expiry.set(key, seconds ? Date.now() + seconds * 1000 : Number.POSITIVE_INFINITY)
}

export function getSessionMemory<Key extends keyof SessionMemory>(key: Key): SessionMemory[Key] | null {
  if ((expiry.get(key) ?? 0) < Date.now()) delete memory[key]
  return memory[key] ?? null
}
