import type {ComponentProps} from 'react'
import type {GlobalConfig} from '#/core/records'
import {SettingSwitch} from '#/ui/SettingSwitch'

/** What every part of the form gets: the settings as they would be saved now, and the way to change some. */
export type Editing = {config: GlobalConfig; change: (changes: GlobalConfig) => void}

type Props = Editing &
  Pick<ComponentProps<typeof SettingSwitch>, 'header' | 'description' | 'off' | 'on'> & {
    name: {
      [Key in keyof GlobalConfig]-?: GlobalConfig[Key] extends boolean | undefined ? Key : never
    }[keyof GlobalConfig]
  }

/** One of the settings that are on or off. */
export const ConfigSwitch = ({config, change, name, on = 'Enabled', ...row}: Props) => (
  <SettingSwitch
    {...row}
    on={on}
    color={config.colors?.button}
    value={config[name]}
    onChange={value => change({[name]: value})}
  />
)
