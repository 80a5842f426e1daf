import {StyleSheet, View} from 'react-native'
import {useDialog} from '#/ui/AlertModal'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {Style} from '#/ui/Style'
import {Text} from '#/ui/Text'
import {Touchable} from '#/ui/Touchable'

type Props = {text: string; title: string; message: string}

/** A subheading with a help button. */
export function Subheading({text, ...explanation}: Props) {
  const showDialog = useDialog()
  return (
    <View style={styles.row}>
      <Text role="heading" aria-level={3} style={[Style.get('subheaderText'), styles.text]}>
        {text}
      </Text>
      <Touchable accessibilityLabel={`About ${text}`} hitSlop={10} onPress={() => showDialog(explanation)}>
        <Icon set="FontAwesome5" name="question-circle" size={18} color={palette.gray} />
      </Touchable>
    </View>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row', alignItems: 'center', gap: 5, marginTop: 15, marginBottom: 5},
  text: {marginTop: 0, marginBottom: 0, color: palette.textMuted},
})
