import type {GlobalConfig} from '#/core/records'

/** What every part of the form gets: the settings as they would be saved now, and the way to change some. */
export type Editing = {config: GlobalConfig; change: (changes: GlobalConfig) => void}
