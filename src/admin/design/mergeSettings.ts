import type {GlobalConfig} from '#/core/records'

const isGroup = (value: unknown): value is object => typeof value === 'object' && value !== null

/** Merges changes into the settings. Nested settings, such as the colours, are merged field by field. */
export const mergeSettings = (config: GlobalConfig, changes: GlobalConfig): GlobalConfig => ({
  ...config,
  ...Object.fromEntries(
    Object.entries(changes).map(([key, value]) => {
      const current = config[key as keyof GlobalConfig]
      return [key, isGroup(current) && isGroup(value) ? {...current, ...value} : value]
    }),
  ),
})

/** The settings including unsaved changes. A nickname that equals the app's name changes along with it. */
export function editedSettings(changes: GlobalConfig, stored: GlobalConfig) {
  const {full, nickname} = stored.names ?? {}
  const newName = nickname === full && changes.names?.full
  return mergeSettings(newName ? mergeSettings(stored, {names: {nickname: newName}}) : stored, changes)
}

/**
 * Fills in a missing nickname with the app's name, or else with the previous nickname. Texts everywhere use the
 * nickname.
 */
export function withNickname(config: GlobalConfig, stored: GlobalConfig) {
  if (!config.names) return config
  const full = config.names.full?.trim() ?? ''
  const nickname = config.names.nickname?.trim() || full || stored.names?.nickname || ''
  return mergeSettings(config, {names: {full, nickname}})
}
