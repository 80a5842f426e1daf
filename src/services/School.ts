import {
  appWasBuiltOnThisDeviceAsync,
  createdAppIDsAsync,
  getDatabaseAppID,
  isBuildsOwnApp,
  setDatabaseAppID,
} from '#/core/currentApp'
import {food} from '#/core/dining'
import {dynamicForm} from '#/core/dynamicForms'
import {staticGoogleForm} from '#/core/googleForms'
import {getSchoolValue} from '#/core/schoolValues'

/** The current app, and this build's data about campuses and communities. */
export const School = {
  getDatabaseAppID,
  setDatabaseAppID,
  appWasBuiltOnThisDeviceAsync,
  createdAppIDsAsync,
  isBuildsOwnApp,
  get: getSchoolValue,
  food,
  dynamicForm,
  staticGoogleForm,
}
