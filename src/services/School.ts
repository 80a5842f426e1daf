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

/** The app that is open, and settings of the build, such as the meals and forms of a campus. */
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
