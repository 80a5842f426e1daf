/*
 * Shows how many child accounts are selected, next to a button that bills them. It draws itself
 * for a count of 0 too, so the parent decides when it appears.
 */
import {StyleSheet, View} from 'react-native'
import {useBottomInset} from '#/device/insets'
import {Button} from '#/ui/Button'
import {Text} from '#/ui/Text'
import {green} from './layout'

/** Below the table while children are ticked. */
export function SelectionBar({count, onBill}: {count: number; onBill: () => void}) {
  // The inset is added to the usual 10, so that the button stays above the system's area at the
  // bottom of the screen: an inset of 34 gives 44.
  const paddingBottom = 10 + useBottomInset()
  return (
    <View style={[styles.bar, {paddingBottom}]}>
      <Text role="status" style={styles.text}>
        {count} child account{count === 1 ? '' : 's'} selected
      </Text>
      <Button
        small
        text="Bill"
        icon={{set: 'MaterialIcons', name: 'arrow-forward'}}
        color={green}
        textStyle={styles.label}
        style={styles.button}
        onPress={onBill}
      />
    </View>
  )
}

/**
 * The negative offset casts the shadow upwards, onto the content above the bar.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    paddingTop: 10,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: '#E2E8F0',
    backgroundColor: 'white',
    boxShadow: '0 -2px 8px rgba(0, 0, 0, 0.15)',
  },
  text: {flexShrink: 1, fontSize: 16, fontWeight: '600', color: '#2D3748'},
  button: {width: 130, minWidth: 0, minHeight: 44},
  label: {color: 'black'},
})
