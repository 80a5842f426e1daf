import type {GlobalConfig} from '#/core/records'

const isGroup = (value: unknown): value is object => typeof value === 'object' && value !== null

/** Merges changes into the settings. Nested settings, such as the colours, are merged field by field. */
export const mergeSettings = (config: GlobalConfig, changes: GlobalConfig): GlobalConfig => ({
  ...config,
  ...Object.fromEntries(
    Object.entries(changes).map(([key, value]) => {
      const now = config[key as keyof GlobalConfig]
      return [key, isGroup(now) && isGroup(value) ? {...now, ...value} : value]
    }),
  ),
})

/** The settings including unsaved changes. A nickname that equals the app's name changes along with it. */
export function settingsWith(changes: GlobalConfig, stored: GlobalConfig) {
  const {full, nickname} = stored.names ?? {}
  const renamed = nickname === full && changes.names?.full
  return mergeSettings(renamed ? mergeSettings(stored, {names: {nickname: renamed}}) : stored, changes)
}

/**
 * Fills in a missing nickname, since texts everywhere use it: with the app's name, or else with the previous nickname.
 */
export function withNickname(config: GlobalConfig, stored: GlobalConfig) {
  if (!config.names) return config
  const full = config.names.full?.trim() ?? ''
  const nickname = config.names.nickname?.trim() || full || stored.names?.nickname || ''
  return mergeSettings(config, {names: {full, nickname}})
}
