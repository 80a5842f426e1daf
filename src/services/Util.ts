import * as colors from '#/core/colors'
import {parseEmailList, parsePhoneNumberList, splitUserName} from '#/core/contacts'
import {addHoursInPlace, friendlyDate, getDaysSince0, secondsToFriendlyString} from '#/core/dates'
import {glob} from '#/core/glob'
import {
  dynamicFormSubmissionURL,
  sendForm,
  staticFormSubmissionURL,
  submissionURL,
  submitDynamicForm,
  submitGoogleForm,
  submitStaticGoogleForm,
} from '#/core/googleForms'
import {fetchGoogleSheetData} from '#/core/googleSheets'
import * as invoiceLines from '#/core/invoiceLines'
import * as lists from '#/core/lists'
import {openURL} from '#/core/openURL'
import {alertRequestPermissions} from '#/core/permissions'
import {pickMedia} from '#/core/pickMedia'
import {filterAllowedPortals, withoutEditorFields} from '#/core/portals'
import * as portalTypes from '#/core/portalTypes'
import * as random from '#/core/random'
import * as rsa from '#/core/rsa'
import * as search from '#/core/search'
import {startChatWithSuperAdmin} from '#/core/staffChat'
import {mayAskForAppStoreReview, requestAppStoreReviewIfNeverRequested} from '#/core/storeReview'
import {addBulletPoints, capitalize, fontSizeAdjustedToFit, isEmail, isPhoneNumber, truncate} from '#/core/text'
import {linkifyURLs, resolvePlaceholders, splitIntoURLsAndWords} from '#/core/textParser'
import {webURL} from '#/core/webURL'
import type {enterAppIfStillWanted} from '#/data/firstScreen'
import {showAlert} from '#/device/alert'
import * as localStorage from '#/device/localStorage'
import {replacePageURL} from '#/device/pageURL'
import {reloadAsync} from '#/device/updates'

/**
 * Helpers that every screen may need, under their established names. Some have no caller in this repository. New code
 * imports functions from `#/core` instead.
 */
export const Util = {
  ...random,
  ...colors,
  parseEmailList,
  parsePhoneNumberList,
  splitUserName,
  /** A number for the calendar day, to compare days. */
  getDaysSince0,
  friendlyDate,
  addHours: addHoursInPlace,
  secondsToFriendlyString,
  // All of these submit answers to Google Forms, or return the URL that does it. The ids of static and dynamic forms
  // are in the settings of the build. For dynamic forms, the program also has a screen with the questions. The other
  // functions take the id of any form, such as one that is stored with a screen.
  sendForm,
  fillGoogleForm: submitGoogleForm,
  fillStaticGoogleForm: submitStaticGoogleForm,
  fillDynamicForm: submitDynamicForm,
  submissionURL,
  staticFormURL: staticFormSubmissionURL,
  dynamicFormURL: dynamicFormSubmissionURL,

  fetchGoogleSheetData,
  ...invoiceLines,
  ...lists,
  ...localStorage,
  filterPortals: filterAllowedPortals,
  cleanPortalContent: withoutEditorFields,
  ...portalTypes,
  ...rsa,
  ...search,
  capitalize,
  truncate,
  addBulletPoints,
  isEmail,
  isPhoneNumber,
  fontSizeAdjustedToFit,
  /** Fills the placeholders of a text, such as {{firstName}}. */
  textParser: resolvePlaceholders,
  detectUrls: splitIntoURLsAndWords,
  textParserDetectURLs: linkifyURLs,

  alert: showAlert,
  alertRequestPermissions,
  /** Whether the build contains only the app of one organisation. */
  appIsStandalone: () => !glob.appIsVantilolike,
  /**
   * Enters an app and resolves to its first screen. Loaded on demand, since the program's start must not wait for the
   * code of `src/data`.
   */
  determineScreenWhenJoiningAppAsync: async (...app: Parameters<typeof enterAppIfStillWanted>) =>
    (await import('#/data/firstScreen')).enterAppIfStillWanted(...app),
  /** Always true, since this program is the phone app, even if it runs in a browser. */
  isProbablyMobileDevice: () => true,
  mayAskForAppStoreReview,
  openURL,
  pickMedia,
  reloadApp: () => void reloadAsync().catch(() => {}),
  requestAppStoreReviewIfNeverRequested,
  setURLQueryString: replacePageURL,
  startChatWithSuperAdmin,
  webURL,
}
