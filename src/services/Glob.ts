import {getBuiltInAccountType, getBuiltInAccountTypes} from '#/core/accountTypes'
import {getAllCommunityTypes, getCommunityType} from '#/core/communityTypes'
import {deviceHasDesktopDimensions, deviceHasiPhoneXDimensions, deviceHasTabletDimensions, glob} from '#/core/glob'
import {pictures} from '#/core/pictures'

const constants = {...glob, ...pictures}

/** Values that don't change while the app runs. */
export const Glob = {
  get: <Key extends keyof typeof constants>(key: Key) => constants[key],
  getAccountType: getBuiltInAccountType,
  getAllAccountTypes: getBuiltInAccountTypes,
  getCommunityType,
  getAllCommunityTypes,
  deviceHasiPhoneXDimensions,
  deviceHasTabletDimensions,
  deviceHasDesktopDimensions,
}
