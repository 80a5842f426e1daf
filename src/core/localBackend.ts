import {pageAddress} from '#/device/pageAddress'
import {build} from '#build/build'

/** The local backend's address, or null when the build names a hosted project. */
export const localBackend = build.backend.hosted ? null : new URL(pageAddress ?? build.backend.localURL)

/** Where to reach an outside service. Builds without a hosted project ask the local backend, which plays it. */
export const reachable = (address: string) =>
  localBackend ? `${localBackend.origin}/${address.replace(/^https:\/\//, '')}` : address
