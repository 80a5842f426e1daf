import {frame} from '#/device/frame'
import {isExpoGo, nativeVersion} from '#/device/version'
import {build} from '#build/build'
import {allAdminPrivilegeCategories, allAdminPrivileges} from './adminPrivileges'
import {buildFlags} from './buildFlags'
import {accountTypeOfNobody} from './portals'
import {productColors} from './productColors'
import {sizesIn} from './sizes'
import {tutorialTasks} from './tutorialTasks'
import {announcementListenerEventID, wfIntegrationStatuses} from './wrenfield'

const {shape, ...sizes} = sizesIn(frame)
const flags = buildFlags(build)
const stage = flags.appIsDevelopmentMode ? 'development' : 'production'
const appVersion = isExpoGo ? build.version : nativeVersion || '0.0.0'
const [, , thirdStaffID = ''] = build.superAdminUserIDs

/** Constants of the whole program. They never change while it runs. */
export const glob = {
  ...flags,
  isDevelopmentClient: isExpoGo,
  appVersion,
  appVersionFull: `${appVersion}-${build.publishedVersion}`,

  ...productColors,
  ...sizes,
  maxTextMessageCharacters: 280,

  allAdminPrivileges,
  allAdminPrivilegeCategories,
  tutorialTasks,
  wfIntegrationStatuses,
  wfAnnouncementListenerEventKey: announcementListenerEventID,
  hiddenScreenAccountTypeKey: accountTypeOfNobody,

  webURL: build.webURL,
  privacyPolicyURL: build.privacyPolicyURL,
  termsOfServiceURL: build.termsOfServiceURL,
  vantiloChangelogURL: build.vantiloChangelogURL,
  vantiloNewsletterURL: build.vantiloNewsletterURL,
  // `lindenleaf` is the build for Montessori schools, `rirurivi12` for other schools, `davevarAzarer` for campuses.
  vantiloAppStoreLinks: build.vantiloAppStoreLinks,
  lindenleafAppStoreLinks: build.lindenleafAppStoreLinks,
  rirurivi12AppStoreLinks: build.rirurivi12AppStoreLinks,
  davevarAzarerAppStoreLinks: build.davevarAzarerAppStoreLinks,
  formRequestLindenleafApp: build.formRequestLindenleafApp,
  formRequestK12App: build.formRequestK12App,
  exampleGoogleSheetID: build.exampleGoogleSheetID,
  exampleMedia: build.exampleMedia,
  appIDsToRemoveVantiloEmailBranding: build.appIDsToRemoveVantiloEmailBranding,
  davevarAzarerApps: build.davevarAzarerApps,
  googleAPIKey: build.googleAPIKey,
  smartlookProjectKey: build.smartlookProjectKey,
  stripePublishableKey: build.stripePublishableKey[stage],
  rsaEncryptionPublicKey: build.rsaEncryptionPublicKey,

  superAdminUserIDs: build.superAdminUserIDs,
  // The platform's two help contacts: staff members whom users can ask for help.
  jorekDulmerUserID: build.helpContactUserID[stage],
  tovianPelgrinUserID: thirdStaffID,
  demoAccountUserID: build.demoAccountUserID[stage],
  demoAccountEmail: build.demoAccountEmail,

  /** For parameters of the page's URL, such as `utm_source`. Always empty, since nothing in this program sets it. */
  urlParams: {} as Record<string, string | undefined>,
}

export const deviceHasiPhoneXDimensions = () => shape.isTallPhone
export const deviceHasTabletDimensions = () => shape.isTablet
export const deviceHasDesktopDimensions = () => shape.isDesktop
