import type {ReactNode} from 'react'
import {View} from 'react-native'
import {Checkbox} from './Checkbox'

type Props = {
  items?: {key: string; value?: boolean; text: ReactNode}[]
  onToggle?: (key: string, checked: boolean) => void
  radio?: boolean
  /** The group's name for screen readers, since they don't associate the heading above with the group. */
  label?: string
  editable?: boolean
}

/** A column of checkboxes or radio buttons. */
export const Multiselect = ({items = [], onToggle = () => {}, radio, label, editable = true}: Props) => (
  <View role={radio ? 'radiogroup' : 'group'} aria-label={label} style={{width: '100%', alignItems: 'flex-start'}}>
    {items.map(({key, value, text}) => (
      <Checkbox
        key={key}
        checked={value}
        text={text}
        radio={radio}
        disabled={!editable}
        onChange={checked => onToggle(key, checked)}
      />
    ))}
  </View>
)
