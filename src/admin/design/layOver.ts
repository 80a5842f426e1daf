import type {GlobalConfig} from '#/core/records'

const isGroup = (value: unknown): value is object => typeof value === 'object' && value !== null

/** Settings with some changed. Groups, such as the colours, keep what isn't among the changes. */
export const layOver = (config: GlobalConfig, changes: GlobalConfig): GlobalConfig => ({
  ...config,
  ...Object.fromEntries(
    Object.entries(changes).map(([key, value]) => {
      const now = config[key as keyof GlobalConfig]
      return [key, isGroup(now) && isGroup(value) ? {...now, ...value} : value]
    }),
  ),
})

/** The settings as they would be saved. Until an app gets a nickname of its own, it goes by its name. */
export function settingsWith(changes: GlobalConfig, stored: GlobalConfig) {
  const {full, nickname} = stored.names ?? {}
  const renamed = nickname === full && changes.names?.full
  return layOver(renamed ? layOver(stored, {names: {nickname: renamed}}) : stored, changes)
}

/** An app whose nickname was emptied goes by its name again. */
export function withNickname(config: GlobalConfig) {
  const {full, nickname} = config.names ?? {}
  return full && !nickname?.trim() ? layOver(config, {names: {nickname: full}}) : config
}
