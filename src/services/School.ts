import {
  appWasBuiltOnThisDeviceAsync,
  createdAppIDsAsync,
  getDatabaseAppID,
  isAppOfThisBuild,
  setDatabaseAppID,
} from '#/core/currentApp'
import {food} from '#/core/dining'
import {dynamicForm} from '#/core/dynamicForms'
import {staticGoogleForm} from '#/core/googleForms'
import {getSchoolValue} from '#/core/schoolValues'

/** The app that is open. Also what this build defines for campuses and communities, such as meals and forms. */
export const School = {
  getDatabaseAppID,
  setDatabaseAppID,
  appWasBuiltOnThisDeviceAsync,
  createdAppIDsAsync,
  isAppOfThisBuild,
  get: getSchoolValue,
  food,
  dynamicForm,
  staticGoogleForm,
}
