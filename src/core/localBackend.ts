import {pageAddress} from '#/device/pageAddress'
import {build} from '#build/build'

/** The local backend's address, or null when the build names a hosted project. */
export const localBackend = build.backend.hosted ? null : new URL(pageAddress ?? build.backend.localURL)
