import {StyleSheet} from 'react-native'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'

type Props = {text: string; icon?: string; iconSize?: number; transparent?: boolean; onPress: () => void}

/** A small button of the question editor. */
export const Pill = ({text, icon, iconSize = 18, transparent, onPress}: Props) => (
  <Touchable style={[styles.pill, transparent && styles.transparent]} onPress={onPress}>
    {icon ? <Icon icon={icon} size={iconSize} color={palette.textBody} /> : null}
    <Text style={styles.text}>{text}</Text>
  </Touchable>
)

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 6,
    minHeight: 36,
    paddingHorizontal: 14,
    borderRadius: 18,
    backgroundColor: 'white',
  },
  transparent: {backgroundColor: 'transparent'},
  text: {fontSize: 14, color: palette.textBody},
})
