import {build} from '#build/build'

/** A browser installs nothing: the page's own version counts. */
export const nativeVersion: string | null = build.version

export const isDevelopmentClient = false
