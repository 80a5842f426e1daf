import {build} from '#build/build'
import {serviceURL} from './localBackend'

/** URL of the Wrenfield page on which a school's admin invites new teachers and admins. */
export const wrenfieldInvitationPage = (schoolID: string | number) =>
  `${serviceURL(build.wrenfieldURL)}/s/${schoolID}/users/new?type=staff`

/** Base URL of the schools' public pictures. Ends in a slash. */
export const wrenfieldPicturesURL = serviceURL(build.wrenfieldPicturesURL)
