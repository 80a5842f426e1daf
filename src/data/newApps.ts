import {createdAppIDsAsync, getDatabaseAppID} from '#/core/currentApp'
import type {ReplyOf, RequestTo} from '#/core/endpoints'
import {getConfig, setConfig} from '#/core/session'
import {localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'
import {build} from '#build/build'
import {fetchAppMetadata} from './apps'
import {apiAct, apiAsk, apiPostUnauthenticated, apiRead, apiText, type Reply} from './cloud'
import {baseDbMetadataRoute, inApp} from './paths'
import {merge, read, replace, updatePaths} from './records'
import {getUserID} from './signIn'
import {userIsSuperAdmin} from './staff'

const makerSecretOf = (appID: string) => `makerSecret-${appID}`

/**
 * The creator of a new app has no account yet. So the device stores that the app was made here, and until the sign-up
 * also the secret that only its creator was told.
 */
async function made(making: Promise<Reply<ReplyOf<'create-new-app'>>>) {
  const {makerSecret, ...reply} = await making
  const {appID} = reply
  if (!appID) return reply
  if (makerSecret) await localStorageSetItemAsync(makerSecretOf(appID), makerSecret)
  await localStorageSetItemAsync('createdAppIDs', JSON.stringify([...(await createdAppIDsAsync()), appID]))
  return reply
}

export async function vantiloCreateNewApp(details: RequestTo<'create-new-app'>) {
  const stored = await localStorageGetItemAsync('metaAppID')
  const metaAppID = build.metaAppID || stored || undefined
  return made(apiAct('create-new-app', {...details, metaAppID, empty: true}, 'new app', {isVisitor: true}))
}

export const vantiloCreateNewAppFromWebsiteWithAI = (website: string) =>
  made(apiAct('create-new-app-from-website-url', {website}, 'app of a website', {isVisitor: true}))

export const generateAppCreationLoadingMessageFromWebsite = (website: string) =>
  apiAsk('get-app-creation-loading-message-from-website-url', {website}, {isVisitor: true})

export const generateAppCreationLoadingMessageFromDescription = (name: string, description: string, type: string) =>
  apiAsk('get-app-creation-loading-message-from-description', {name, description, type}, {isVisitor: true})

export const fetchAllTemplatePortals = (communityType: string) =>
  apiRead('get-template-portals', {communityType}, {isVisitor: true})

export const markAppAsClaimed = () => apiPostUnauthenticated('mark-app-as-claimed', {databaseAppID: getDatabaseAppID()})

export const fetchTotalAppsCreated = async () => Number(await apiText('get-total-apps-created'))

// Ownership of an app

/**
 * Proves to the server that the app was made on this device, so that it belongs to this user. Returns whether it was.
 */
async function showMakerSecret(appID = getDatabaseAppID()) {
  const secret = await localStorageGetItemAsync(makerSecretOf(appID))
  if (secret) await replace(`/appMakers/${appID}/shown/${getUserID()}`, secret)
  return Boolean(secret)
}

/**
 * Whether the user who signs up becomes the app's owner: they created it on this device, are the first to claim an
 * unclaimed app, or are its creator who returns. Also shows the server the creator's secret, without which nobody
 * becomes the creator of a new app.
 */
export async function mayOwnApp() {
  const appID = getDatabaseAppID()
  const [entry, isUnclaimed] = await Promise.all([
    fetchAppMetadata(),
    read<boolean>(inApp('content/globalConfig/appIsUnclaimed')),
  ])
  const creator = entry?.creator
  if (!creator) return isUnclaimed || showMakerSecret(appID)
  return creator === getUserID() || Boolean(isUnclaimed && build.superAdminUserIDs.includes(creator))
}

export async function setSelfAsAppCreator() {
  const uid = getUserID()
  const appID = getDatabaseAppID()
  const entry = baseDbMetadataRoute()
  const followed = inApp('content/globalConfig/defaultPortalsConfig')
  const defaultPortalsConfig = {trackOneHomeScreenForAllDefaults: true, userToTrack: uid}
  await showMakerSecret()
  // The creator has the privilege to make a home screen the default, so `creator` is written first.
  await merge(entry, {creator: uid})
  await updatePaths({[followed]: defaultPortalsConfig})
  if (getDatabaseAppID() !== appID) return
  // Saving the app's settings later stores this copy. It must not offer the app for claiming again, unless staff keep
  // it for somebody.
  const claimed = userIsSuperAdmin() ? {} : {appIsUnclaimed: undefined}
  setConfig({...getConfig(), ...claimed, defaultPortalsConfig})
}
