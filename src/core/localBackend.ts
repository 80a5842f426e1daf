import {pageAddress} from '#/device/pageAddress'
import {build} from '#build/build'

/** The local backend's address, or null when the build names a hosted project. */
export const localBackend = build.backend.hosted ? null : new URL(pageAddress ?? build.backend.localURL)

/** Services of others answer themselves, or the local backend in their place as long as a build names no hosted project. */
export const reachable = (address: string) =>
  localBackend ? `${localBackend.origin}/${address.replace(/^https:\/\//, '')}` : address
