import {appIDsCreatedOnDevice, getDatabaseAppID} from '#/core/currentApp'
import type {ReplyOf, RequestTo} from '#/core/endpoints'
import {getConfig, setConfig} from '#/core/session'
import {localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'
import {build} from '#build/build'
import {fetchAppMetadata} from './apps'
import {apiAct, apiPostUnauthenticated, apiRead, apiText, fetchAnyReply, type Reply} from './cloud'
import {baseDbMetadataRoute, inApp} from './paths'
import {merge, read, replace, updatePaths} from './records'
import {getUserID} from './signIn'
import {userIsSuperAdmin} from './staff'

const secretStorageKey = (appID: string) => `makerSecret-${appID}`

/**
 * Stores the id of a new app on this device, since its creator may have no account yet. Also stores the secret from the
 * reply. With it, the creator proves at sign-up that they made the app.
 */
async function storeNewApp(pendingReply: Promise<Reply<ReplyOf<'create-new-app'>>>) {
  const {makerSecret, ...reply} = await pendingReply
  const {appID} = reply
  if (!appID) return reply
  if (makerSecret) await localStorageSetItemAsync(secretStorageKey(appID), makerSecret)
  await localStorageSetItemAsync('createdAppIDs', JSON.stringify([...(await appIDsCreatedOnDevice()), appID]))
  return reply
}

export async function vantiloCreateNewApp(details: RequestTo<'create-new-app'>) {
  const stored = await localStorageGetItemAsync('metaAppID')
  const metaAppID = build.metaAppID || stored || undefined
  // The local backend ignores `empty`.
  return storeNewApp(
    apiAct('create-new-app', {...details, metaAppID, empty: true}, 'new app', {isUnauthenticated: true}),
  )
}

export const vantiloCreateNewAppFromWebsiteWithAI = (website: string) =>
  storeNewApp(apiAct('create-new-app-from-website-url', {website}, 'app of a website', {isUnauthenticated: true}))

export const generateAppCreationLoadingMessageFromWebsite = (website: string) =>
  fetchAnyReply('get-app-creation-loading-message-from-website-url', {website}, {isUnauthenticated: true})

export const generateAppCreationLoadingMessageFromDescription = (name: string, description: string, type: string) =>
  fetchAnyReply(
    'get-app-creation-loading-message-from-description',
    {name, description, type},
    {isUnauthenticated: true},
  )

export const fetchAllTemplatePortals = (communityType: string) =>
  apiRead('get-template-portals', {communityType}, {isUnauthenticated: true})

export const markAppAsClaimed = () => apiPostUnauthenticated('mark-app-as-claimed', {databaseAppID: getDatabaseAppID()})

export const fetchTotalAppsCreated = async () => Number(await apiText('get-total-apps-created'))

// Ownership of an app

/**
 * Whether the user who signs up or logs in becomes the app's owner. An app is "unclaimed" if staff have made it for
 * somebody who hasn't joined yet. The user becomes the owner if
 * - the app has no creator, and is unclaimed or was created on this device;
 * - the creator is one of the staff, and the app is unclaimed;
 * - the user is the creator, and joins again after leaving.
 */
export async function mayOwnApp() {
  const appID = getDatabaseAppID()
  const [metadata, isUnclaimed] = await Promise.all([
    fetchAppMetadata(),
    read<boolean>(inApp('content/globalConfig/appIsUnclaimed')),
  ])
  const creator = metadata?.creator
  if (!creator) return isUnclaimed || Boolean(await localStorageGetItemAsync(secretStorageKey(appID)))
  return creator === getUserID() || Boolean(isUnclaimed && build.superAdminUserIDs.includes(creator))
}

export async function setSelfAsAppCreator() {
  const uid = getUserID()
  const appID = getDatabaseAppID()
  const metadataPath = baseDbMetadataRoute()
  const defaultsPath = inApp('content/globalConfig/defaultPortalsConfig')
  // New members get the same home screen as the creator.
  const defaultPortalsConfig = {trackOneHomeScreenForAllDefaults: true, userToTrack: uid}
  // Stores the secret as proof that the app was created on this device. The access rules require this proof if the app
  // has no creator yet and isn't unclaimed.
  const secret = await localStorageGetItemAsync(secretStorageKey(appID))
  if (secret) await replace(`/appMakers/${appID}/shown/${uid}`, secret)
  // The creator has the privilege to make a home screen the default, so `creator` is written first.
  await merge(metadataPath, {creator: uid})
  await updatePaths({[defaultsPath]: defaultPortalsConfig})
  if (getDatabaseAppID() !== appID) return
  // Updates this session's copy of the configuration, too. The app is no longer unclaimed, unless the new creator is
  // one of the staff: then it still waits for its real owner.
  const claimChange = userIsSuperAdmin() ? {} : {appIsUnclaimed: undefined}
  setConfig({...getConfig(), ...claimChange, defaultPortalsConfig})
}
