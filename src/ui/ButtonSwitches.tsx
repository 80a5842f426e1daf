import {type ReactNode, useState} from 'react'
import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {FieldHeading} from './FieldHeading'
import {SegmentedControl} from './SegmentedControl'

type Side = 'left' | 'center' | 'right'

type Props = {
  header?: string
  description?: ReactNode
  leftOption?: string
  centerOption?: string
  rightOption?: string
  leftAction?: () => void
  centerAction?: () => void
  rightAction?: () => void
  /**
   * The option that is selected at first: the left one by default, none if this is null. Later changes of this prop
   * have no effect, so use `SettingSwitch` for settings.
   */
  initialButtonState?: Side | '' | null
  color?: string
  style?: StyleProp<ViewStyle>
}

/** An uncontrolled switch with two or three options. */
export function ButtonSwitches({
  header,
  description,
  leftOption,
  centerOption,
  rightOption,
  leftAction,
  centerAction,
  rightAction,
  initialButtonState = 'left',
  color,
  style,
}: Props) {
  const [selected, setSelected] = useState(initialButtonState)
  const actions = {left: leftAction, center: centerAction, right: rightAction}

  return (
    <>
      <FieldHeading text={header} description={description} style={styles.heading} />
      <View style={[styles.row, style]}>
        <SegmentedControl<Side>
          options={[
            {key: 'left', text: leftOption},
            ...(centerOption ? [{key: 'center', text: centerOption} as const] : []),
            {key: 'right', text: rightOption},
          ]}
          selected={selected || null}
          onPress={side => {
            actions[side]?.()
            setSelected(side)
          }}
          label={header}
          color={color}
        />
      </View>
    </>
  )
}

const styles = StyleSheet.create({
  heading: {marginTop: 20},
  row: {flexDirection: 'row', justifyContent: 'space-evenly', marginTop: 20},
})
