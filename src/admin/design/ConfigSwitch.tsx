import type {ComponentProps} from 'react'
import type {GlobalConfig} from '#/core/records'
import {SettingSwitch} from '#/ui/SettingSwitch'

/** Props of each part of the settings form. `config` includes unsaved changes. */
export type ConfigEditorProps = {config: GlobalConfig; onChange: (changes: GlobalConfig) => void}

type Props = ConfigEditorProps &
  Pick<ComponentProps<typeof SettingSwitch>, 'header' | 'description' | 'off' | 'on'> & {
    /** The name of a boolean setting. */
    name: {
      [Key in keyof GlobalConfig]-?: GlobalConfig[Key] extends boolean | undefined ? Key : never
    }[keyof GlobalConfig]
  }

/** A switch for a setting that is on or off. */
export const ConfigSwitch = ({config, onChange, name, on = 'Enabled', ...row}: Props) => (
  <SettingSwitch
    {...row}
    on={on}
    color={config.colors?.button}
    value={config[name]}
    onChange={value => onChange({[name]: value})}
  />
)
