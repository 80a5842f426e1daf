import {useState} from 'react'
import {type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {haptics} from '#/device/haptics'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {FitText} from './FitText'
import {Touchable} from './Touchable'

type Side = 'left' | 'center' | 'right'

type Props = {
  leftOption?: string
  centerOption?: string
  rightOption?: string
  leftAction?: () => void
  centerAction?: () => void
  rightAction?: () => void
  /** Left when missing; null selects nothing. Later changes don't move the switch. */
  initialButtonState?: Side | '' | null
  color?: string
  style?: StyleProp<ViewStyle>
}

const {width} = Glob.get('dimensions')

/** A switch of two or three options. */
export function ButtonSwitches({
  leftOption,
  centerOption,
  rightOption,
  leftAction,
  centerAction,
  rightAction,
  initialButtonState = 'left',
  color = Rex.getConfig()?.colors?.button,
  style,
}: Props) {
  const [selected, setSelected] = useState(initialButtonState)
  const options: {side: Side; label?: string; act?: () => void}[] = [
    {side: 'left', label: leftOption, act: leftAction},
    ...(centerOption ? [{side: 'center', label: centerOption, act: centerAction} as const] : []),
    {side: 'right', label: rightOption, act: rightAction},
  ]

  return (
    <View style={[styles.row, style]}>
      <View role="radiogroup" style={[styles.group, {borderColor: color}]}>
        {options.map(({side, label, act}) => {
          const isSelected = side === selected
          return (
            <Touchable
              key={side}
              activeOpacity={1}
              accessibilityRole="radio"
              aria-checked={isSelected}
              style={[styles.option, isSelected && [styles.selected, {backgroundColor: color}]]}
              onPress={() => {
                haptics.selection()
                act?.()
                setSelected(side)
              }}
            >
              <FitText style={[styles.label, {color: isSelected ? 'white' : color}]}>{label}</FitText>
            </Touchable>
          )
        })}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', justifyContent: 'space-evenly', marginTop: 20},
  group: {flexDirection: 'row', justifyContent: 'space-between', borderWidth: 3, borderRadius: 30},
  option: {width: 0.294 * width, height: 30, paddingHorizontal: 8},
  selected: {width: 0.286 * width, borderRadius: 10},
  label: {paddingTop: 3, fontSize: 18, lineHeight: 24, textAlign: 'center'},
})
