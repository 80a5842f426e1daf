import * as colors from '#/core/colors'
import * as contacts from '#/core/contacts'
import * as dates from '#/core/dates'
import {glob} from '#/core/glob'
import * as googleForms from '#/core/googleForms'
import * as googleSheets from '#/core/googleSheets'
import * as invoiceLines from '#/core/invoiceLines'
import * as lists from '#/core/lists'
import {openURL} from '#/core/openURL'
import {alertRequestPermissions} from '#/core/permissions'
import {pickMedia} from '#/core/pickMedia'
import * as portals from '#/core/portals'
import * as portalTypes from '#/core/portalTypes'
import * as random from '#/core/random'
import * as rsa from '#/core/rsa'
import * as search from '#/core/search'
import {startChatWithSuperAdmin} from '#/core/staffChat'
import {mayAskForAppStoreReview, requestAppStoreReviewIfNeverRequested} from '#/core/storeReview'
import * as text from '#/core/text'
import * as textParser from '#/core/textParser'
import {webURL} from '#/core/webURL'
import type {determineScreenWhenJoiningAppAsync} from '#/data/firstScreen'
import {showAlert} from '#/device/alert'
import * as localStorage from '#/device/localStorage'
import {setURLQueryString} from '#/device/pageURL'
import {reloadAsync} from '#/device/updates'

/** Helpers that every screen may need. */
export const Util = {
  ...random,
  ...colors,
  ...contacts,
  ...dates,
  ...googleForms,
  ...googleSheets,
  ...invoiceLines,
  ...lists,
  ...localStorage,
  ...portals,
  ...portalTypes,
  ...rsa,
  ...search,
  ...text,
  ...textParser,

  alert: showAlert,
  alertRequestPermissions,
  appIsStandalone: () => !glob.appIsVantilolike,
  // Loaded on demand, since the first screen must not wait for the backend's code.
  determineScreenWhenJoiningAppAsync: async (...app: Parameters<typeof determineScreenWhenJoiningAppAsync>) =>
    (await import('#/data/firstScreen')).determineScreenWhenJoiningAppAsync(...app),
  isProbablyMobileDevice: () => true,
  mayAskForAppStoreReview,
  openURL,
  pickMedia,
  reloadApp: () => void reloadAsync().catch(() => {}),
  requestAppStoreReviewIfNeverRequested,
  setURLQueryString,
  startChatWithSuperAdmin,
  webURL,
}
