import {StyleSheet, View} from 'react-native'
import {pluralize} from '#/core/text'
import {useBottomInset} from '#/device/insets'
import {Button} from '#/ui/Button'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'

type Props = {
  count: number
  /** Name of one selected item, like "child account". */
  noun: string
  /** Text of the button. */
  text: string
  color?: string
  onPress: () => void
}

/** Shows the number of selected accounts, with a button to bill them. */
export function SelectionBar({count, noun, ...button}: Props) {
  const paddingBottom = 8 + useBottomInset()
  return (
    <View style={[styles.bar, {paddingBottom}]}>
      <Text role="status" style={styles.count}>{`${pluralize(count, noun)} selected`}</Text>
      <Button small icon={{set: 'MaterialIcons', name: 'arrow-forward'}} style={styles.button} {...button} />
    </View>
  )
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    paddingTop: 8,
    paddingHorizontal: 16,
    backgroundColor: 'white',
    boxShadow: '0 -2px 8px rgba(0, 0, 0, 0.15)',
  },
  count: {flex: 1, fontSize: 16, fontWeight: '600', color: palette.cardTitle},
  button: {width: 170, minWidth: 0, margin: 0},
})
