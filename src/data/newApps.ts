import {createdAppIDsAsync, getDatabaseAppID} from '#/core/currentApp'
import type {ReplyOf, RequestTo} from '#/core/endpoints'
import {getConfig, setConfig} from '#/core/session'
import {localStorageGetItemAsync, localStorageSetItemAsync} from '#/device/localStorage'
import {build} from '#build/build'
import {fetchAppMetadata} from './apps'
import {apiAct, apiPostUnauthenticated, apiRead, apiText, fetchReply, type Reply} from './cloud'
import {baseDbMetadataRoute, inApp} from './paths'
import {merge, read, replace, updatePaths} from './records'
import {getUserID} from './signIn'
import {userIsSuperAdmin} from './staff'

const secretStorageKey = (appID: string) => `makerSecret-${appID}`

/**
 * Stores on this device that a new app was created here, since its creator has no account yet. Also stores the secret
 * that only the creator gets, which proves this when they sign up.
 */
async function storeNewApp(pendingReply: Promise<Reply<ReplyOf<'create-new-app'>>>) {
  const {makerSecret, ...reply} = await pendingReply
  const {appID} = reply
  if (!appID) return reply
  if (makerSecret) await localStorageSetItemAsync(secretStorageKey(appID), makerSecret)
  await localStorageSetItemAsync('createdAppIDs', JSON.stringify([...(await createdAppIDsAsync()), appID]))
  return reply
}

export async function vantiloCreateNewApp(details: RequestTo<'create-new-app'>) {
  const stored = await localStorageGetItemAsync('metaAppID')
  const metaAppID = build.metaAppID || stored || undefined
  return storeNewApp(apiAct('create-new-app', {...details, metaAppID, empty: true}, 'new app', {isVisitor: true}))
}

export const vantiloCreateNewAppFromWebsiteWithAI = (website: string) =>
  storeNewApp(apiAct('create-new-app-from-website-url', {website}, 'app of a website', {isVisitor: true}))

export const generateAppCreationLoadingMessageFromWebsite = (website: string) =>
  fetchReply('get-app-creation-loading-message-from-website-url', {website}, {isVisitor: true})

export const generateAppCreationLoadingMessageFromDescription = (name: string, description: string, type: string) =>
  fetchReply('get-app-creation-loading-message-from-description', {name, description, type}, {isVisitor: true})

export const fetchAllTemplatePortals = (communityType: string) =>
  apiRead('get-template-portals', {communityType}, {isVisitor: true})

export const markAppAsClaimed = () => apiPostUnauthenticated('mark-app-as-claimed', {databaseAppID: getDatabaseAppID()})

export const fetchTotalAppsCreated = async () => Number(await apiText('get-total-apps-created'))

// Ownership of an app

/**
 * Returns whether the user who signs up becomes the app's owner:
 * - in an app without a creator: if it is unclaimed, or if it was created on this device;
 * - in an app that staff have created: if it is unclaimed;
 * - in the user's own app, when they return.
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
  const defaultPortalsConfig = {trackOneHomeScreenForAllDefaults: true, userToTrack: uid}
  // Proves that the app was created on this device. Without this, nobody becomes the creator of a new app.
  const secret = await localStorageGetItemAsync(secretStorageKey(appID))
  if (secret) await replace(`/appMakers/${appID}/shown/${uid}`, secret)
  // The creator has the privilege to make a home screen the default, so `creator` is written first.
  await merge(metadataPath, {creator: uid})
  await updatePaths({[defaultsPath]: defaultPortalsConfig})
  if (getDatabaseAppID() !== appID) return
  // The session's copy of the settings is stored when the user saves them later. It must not offer the app for claiming
  // again, unless staff keep the app for somebody.
  const claimChange = userIsSuperAdmin() ? {} : {appIsUnclaimed: undefined}
  setConfig({...getConfig(), ...claimChange, defaultPortalsConfig})
}
