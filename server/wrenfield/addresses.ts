import {platform} from '../../builds/settings.ts'

// Wrenfield's own addresses, led to this server.

const pathOf = (address: string) => address.replace(/^https:\//, '')

export const site = `${pathOf(platform.wrenfieldURL)}/`
export const pictureStore = pathOf(platform.wrenfieldPicturesURL)

/** Where a picture of the store is loaded from. */
export const pictureAt = (origin: string, name: string) => `${origin}${pictureStore}${name}`
