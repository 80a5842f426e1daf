import {platform} from '../../builds/settings.ts'

/** Path at which this server answers requests to an external URL: "/example.org/a" for "https://example.org/a". */
const pathOf = (url: string) => url.replace(/^https:\//, '')

export const wrenfieldSitePath = `${pathOf(platform.wrenfieldURL)}/`
export const wrenfieldPicturesPath = pathOf(platform.wrenfieldPicturesURL)

/** The URL of an image in the school service's storage. */
export const pictureURL = (origin: string, name: string) => `${origin}${wrenfieldPicturesPath}${name}`
