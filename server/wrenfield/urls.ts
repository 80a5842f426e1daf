import {platform} from '../../builds/settings.ts'

// The URLs of the school service, served by this server.

const pathOf = (url: string) => url.replace(/^https:\//, '')

export const sitePath = `${pathOf(platform.wrenfieldURL)}/`
export const pictureStore = pathOf(platform.wrenfieldPicturesURL)

/** The URL of an image in the school service's storage. */
export const pictureURL = (origin: string, name: string) => `${origin}${pictureStore}${name}`
