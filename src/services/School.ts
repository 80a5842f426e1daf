import {getBuildSetting} from '#/core/buildSettings'
import {
  appIDsCreatedOnDevice,
  appWasBuiltOnThisDeviceAsync,
  getDatabaseAppID,
  isAppInOwnBuild,
  setDatabaseAppID,
} from '#/core/currentApp'
import {getDiningSetting} from '#/core/dining'
import {dynamicForm} from '#/core/dynamicForms'
import {staticGoogleForm} from '#/core/googleForms'

/** The app that is open, and settings of the build, such as the meals and forms of a campus. */
export const School = {
  getDatabaseAppID,
  setDatabaseAppID,
  appWasBuiltOnThisDeviceAsync,
  appIDsCreatedOnDevice,
  isAppInOwnBuild,
  get: getBuildSetting,
  food: getDiningSetting,
  dynamicForm,
  staticGoogleForm,
}
