import {build} from '#build/build'

/** Browsers install nothing, so this is the version of the page. */
export const nativeVersion: string | null = build.version

export const isDevelopmentClient = false
