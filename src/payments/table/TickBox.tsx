import {StyleSheet, View} from 'react-native'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'

type Props = {
  /** "mixed": only some of the items are selected. */
  isTicked: boolean | 'mixed'
  size?: number
  /** Color of the selected box. */
  color?: string
  /** Color of the border and the check mark, for a box on a background of its own `color`. */
  edge?: string
}

/** Draws a checkbox. The control around it handles presses. */
export const TickBox = ({isTicked, size = 20, color = palette.green, edge}: Props) => (
  <View
    style={[
      styles.box,
      {width: size, height: size},
      isTicked && {borderColor: edge ?? color},
      isTicked === true && {backgroundColor: color},
    ]}
  >
    {isTicked === true ? <Icon set="MaterialIcons" name="check" size={0.75 * size} color={edge ?? 'white'} /> : null}
    {isTicked === 'mixed' ? <View style={[styles.some, {backgroundColor: color}]} /> : null}
  </View>
)

const styles = StyleSheet.create({
  box: {alignItems: 'center', justifyContent: 'center', borderWidth: 2, borderColor: palette.iconPale, borderRadius: 4},
  some: {width: '55%', height: 3, borderRadius: 1.5},
})
