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

/** An app without a nickname goes by its name, and without both by the nickname that it had: texts everywhere say it. */
export function withNickname(config: GlobalConfig, stored: GlobalConfig) {
  if (!config.names) return config
  const full = config.names.full?.trim() ?? ''
  const nickname = config.names.nickname?.trim() || full || stored.names?.nickname || ''
  return layOver(config, {names: {full, nickname}})
}
