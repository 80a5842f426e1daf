import {pageOrigin} from '#/device/pageURL'
import {build} from '#build/build'

/** URL of the local backend, or null if the build uses a hosted project. */
export const localBackend = build.backend.hosted ? null : new URL(pageOrigin ?? build.backend.localURL)

/** URL of an external service. In builds without a hosted project, the local backend simulates the service. */
export const serviceURL = (url: string) =>
  localBackend ? `${localBackend.origin}/${url.replace(/^https:\/\//, '')}` : url
