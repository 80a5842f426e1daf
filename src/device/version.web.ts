import {build} from '#build/build'

/** Version of the program. Browsers install nothing, so it is the version of the web page. */
export const nativeVersion: string | null = build.version

/** Whether the program runs in Expo Go. That exists only on phones. */
export const isExpoGo = false
