import type {ComponentProps} from 'react'
import type {GlobalConfig} from '#/core/records'
import {SettingSwitch} from '#/ui/SettingSwitch'
import type {Editing} from './editing'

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
