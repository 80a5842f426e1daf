import {StyleSheet, View} from 'react-native'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'

type Props = {
  /** "mixed": only some of the items are selected. */
  isChecked: boolean | 'mixed'
  size?: number
  /** Color of the selected box. */
  color?: string
  /** Color of the border and the check mark. Needed if the area around the box has the same color as the box. */
  borderColor?: string
}

/** Draws a checkbox. The control around it handles presses. */
export const CheckboxIcon = ({isChecked, size = 20, color = palette.green, borderColor}: Props) => (
  <View
    style={[
      styles.box,
      {width: size, height: size},
      isChecked && {borderColor: borderColor ?? color},
      isChecked === true && {backgroundColor: color},
    ]}
  >
    {isChecked === true ? (
      <Icon set="MaterialIcons" name="check" size={0.75 * size} color={borderColor ?? 'white'} />
    ) : null}
    {isChecked === 'mixed' ? <View style={[styles.dash, {backgroundColor: color}]} /> : null}
  </View>
)

const styles = StyleSheet.create({
  box: {alignItems: 'center', justifyContent: 'center', borderWidth: 2, borderColor: palette.iconPale, borderRadius: 4},
  dash: {width: '55%', height: 3, borderRadius: 1.5},
})
