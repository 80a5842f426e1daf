import {build} from '#build/build'
import {serviceURL} from './localBackend'

/** Page on which a school's admin invites new staff members. */
export const staffInvitationPage = (schoolID: string | number) =>
  `${serviceURL(build.wrenfieldURL)}/s/${schoolID}/users/new?type=staff`

/** The schools' public picture store. Ends in a slash. */
export const wrenfieldPictures = serviceURL(build.wrenfieldPicturesURL)
