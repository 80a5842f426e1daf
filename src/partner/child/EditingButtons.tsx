import {StyleSheet, View} from 'react-native'
import {Button} from '#/ui/Button'
import {palette} from '#/ui/palette'

type Props = {onCancel: () => void; onSave: () => Promise<void>}

/** Buttons to discard or save the changes to a child's record. */
export const EditingButtons = ({onCancel, onSave}: Props) => (
  <View style={styles.row}>
    <Button text="Cancel" small outline color={palette.cardTextMuted} style={styles.button} onPress={onCancel} />
    <Button text="Save" busyText="" accessibilityLabel="Save" small style={styles.button} onPress={onSave} />
  </View>
)

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    justifyContent: 'flex-end',
    gap: 10,
    paddingVertical: 8,
    paddingHorizontal: 16,
    backgroundColor: palette.paleBackground,
  },
  button: {width: 110, minWidth: 110, minHeight: 44, margin: 0},
})
