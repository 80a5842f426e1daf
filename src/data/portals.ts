import type {StoredBlock} from '#/core/blocks'
import {RefusedError} from '#/core/outcomes'
import type {PortalMetadata} from '#/core/records'
import {getSessionMemory} from '#/core/session'
import {getAllDefaultPortals, removeFromDefaultPortals} from './accountTypes'
import {apiAct} from './cloud'
import {baseDbRoute, inApp} from './paths'
import {
  anytime,
  asList,
  live,
  merge,
  newKey,
  prefetch,
  read,
  replace,
  transactionAcrossReconnects,
  updatePaths,
} from './records'
import {getUserID} from './signIn'

/** A screen's content. Each type of screen adds its own fields. */
type PortalContent = {title?: string; backgroundColor?: string; [field: string]: unknown}

const metadataPath = (navName: string, appPath = baseDbRoute()) => `${appPath}/content/allPortals/metadata/${navName}`
const contentPath = (navName: string, appPath = baseDbRoute()) => `${appPath}/content/allPortals/content/${navName}`
const editorsPath = (navName: string) => inApp(`content/allPortals/admins/${navName}/editors`)

export const getAllPortalMetadata = () => read<Record<string, PortalMetadata>>(metadataPath(''))

export const getPortalMetadata = (navName: string) => read<PortalMetadata>(metadataPath(navName))

/** Pending changes from this device, by path. */
const pendingChanges = new Map<string, Promise<unknown>>()

function trackChange<Change>(path: string, change: Promise<Change>) {
  pendingChanges.set(path, change)
  return change
}

/**
 * Reads the content of a screen. Waits for pending changes from this device, so that a user who has just saved the
 * screen sees the result. "New" stands for the current database layout: `getPortalContent` reads the older one.
 */
export async function getPortalContentNew<Content = PortalContent>(navName: string) {
  const path = contentPath(navName)
  await pendingChanges.get(path)?.catch(() => {})
  return read<Content>(path)
}

/** Prefetches the content of a screen that is about to open. */
export const prefetchPortal = (navName: string) => prefetch([contentPath(navName)])

/**
 * Reads content that is stored in the older database layout. `path` is relative to the app's `content`. The result is
 * passed to `show`, which logs it by default.
 */
export const getPortalContent = async <Content = unknown>(
  path: string,
  show: (content: Content | null) => void = console.log,
) => show(await read<Content>(inApp(`content/${path}`)))

const deletedMessage = "This screen doesn't exist any more."

/** The metadata as it is stored. `icon` has replaced the older field `imgName`, which is always "web" now. */
const cleanMetadata = (metadata: PortalMetadata) => {
  const {txtName, imgName, icon, iconURL, portalType, allowedAccountTypes, restrictedToFeedSubscribers} = metadata
  const isRestricted = Object.values(allowedAccountTypes ?? {}).includes(true)
  return {
    txtName,
    imgName: 'web',
    icon: icon || imgName,
    iconURL: iconURL || undefined,
    portalType,
    allowedAccountTypes: isRestricted ? allowedAccountTypes : null,
    restrictedToFeedSubscribers: restrictedToFeedSubscribers || null,
  } satisfies PortalMetadata
}

export async function addPortal(metadata: PortalMetadata = {}, content?: object | null) {
  const navName = newKey(contentPath(''))
  const stored = cleanMetadata(metadata)
  await anytime.updatePaths({[contentPath(navName)]: content, [metadataPath(navName)]: stored})
  return {...stored, navName}
}

/** A new value, or a function that computes it from the stored one. */
type Next<Stored extends object> = Stored | ((stored: Stored) => Stored)

const nextOf = <Stored extends object>(next: Next<Stored>, stored: Stored) =>
  typeof next === 'function' ? next(stored) : next

/**
 * Updates a screen's metadata, content or both; null keeps what is stored. Returns the metadata. A deleted screen isn't
 * created again.
 */
export async function updatePortal(
  metadata: Next<PortalMetadata & {navName?: string}> | null,
  content?: Next<PortalContent> | null,
  navName = metadata && 'navName' in metadata ? metadata.navName : undefined,
) {
  if (!navName) throw new Error('Which screen?')
  const [ownMetadataPath, ownContentPath] = [metadataPath(navName), contentPath(navName)]
  const store = async () => {
    const {snapshot} = await transactionAcrossReconnects<PortalMetadata>(
      ownMetadataPath,
      stored => stored && (metadata ? cleanMetadata(nextOf(metadata, stored)) : stored),
    )
    if (!snapshot.exists()) throw new RefusedError(deletedMessage)
    if (content)
      await transactionAcrossReconnects<PortalContent>(ownContentPath, stored => nextOf(content, stored ?? {}))
    return snapshot.val() as PortalMetadata
  }
  return trackChange(ownContentPath, store())
}

/**
 * Returns a function that changes the stored content of a screen in the app that is open now. For uploads: when they
 * end, the user may have opened another app.
 */
export function contentUpdater() {
  const appPath = baseDbRoute()
  return (navName: string, next: (stored: PortalContent) => PortalContent) => {
    const path = contentPath(navName, appPath)
    return trackChange(
      path,
      transactionAcrossReconnects<PortalContent>(path, stored => stored && next(stored)),
    )
  }
}

/** Like `contentUpdater`, but the returned function changes the screen's blocks. */
export function blocksUpdater() {
  const change = contentUpdater()
  return async (navName: string, next: (stored: StoredBlock[]) => StoredBlock[]) => {
    const {snapshot} = await change(navName, stored => ({
      ...stored,
      content: next(Object.values(stored.content ?? [])),
    }))
    if (!snapshot.exists()) throw new RefusedError(deletedMessage)
  }
}

/** Like `contentUpdater`, but the returned function changes the screen's icon, which is in the metadata. */
export function metadataUpdater() {
  const appPath = baseDbRoute()
  return (navName: string, fields: Pick<PortalMetadata, 'icon' | 'iconURL'>) =>
    merge(metadataPath(navName, appPath), fields)
}

const deletionRefusal = (types: string[]) => {
  const who = types.length > 1 ? `any of these account types: ${types.join(', ')}` : `the account type "${types[0]}"`
  return `The screen you just tried to delete is the only screen that's active by default for new users who sign up with ${who}. Before you can delete this screen, please go to "Home screen arrangement" to add more screens that are active by default.`
}

/**
 * Deletes a screen. Refuses to delete the last default screen of an account type, since new members would start with an
 * empty home screen.
 */
export async function deletePortal(navName: string) {
  const appPath = baseDbRoute()
  const removal = {[contentPath(navName)]: null, [metadataPath(navName)]: null}
  // Without a callback (`undefined`), since the lists are also returned.
  const lists = Object.entries((await getAllDefaultPortals(undefined, appPath)) ?? {})
    .map(([type, navNames]) => ({type, navNames: asList(navNames)}))
    .filter(({navNames}) => navNames.includes(navName))
  const emptiedLists = lists.filter(({navNames}) => navNames.every(name => name === navName))
  if (emptiedLists.length > 0) {
    throw new RefusedError(deletionRefusal(emptiedLists.map(({type}) => type)))
  }
  await Promise.all(lists.map(({type}) => removeFromDefaultPortals(type, navName, appPath)))
  await updatePaths(removal)
}

export const addPortalForAllUsers = (portalID: string, index: number | null = null) =>
  apiAct('add-portal-for-all-users', {portalID, index}, null)

// Members who may edit one screen without the privilege to edit all

type Editors = Record<string, true>

export const fetchPortalEditors = (navName: string) => read<Editors>(editorsPath(navName))

const canEditAll = () => getSessionMemory('adminPrivileges')?.includes('EditAllPortals') ?? false

/** Whether the signed-in member may edit this screen: with the privilege to edit all, or as one of its editors. */
export async function mayEditPortal(navName: string) {
  if (canEditAll()) return true
  const uid = getUserID()
  if (!uid) return false
  const editors = await fetchPortalEditors(navName)
  // Checked again, since the privileges may have been loaded meanwhile.
  return editors?.[uid] === true || canEditAll()
}

export const [subscribeToPortalEditors, unsubscribeFromPortalEditors] = live<Editors, [navName: string]>(editorsPath)

export const setPortalEditor = (navName: string, uid: string, value: true | null = true) =>
  replace(`${editorsPath(navName)}/${uid}`, value)
