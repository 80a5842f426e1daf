import {StyleSheet, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import {useBottomInset} from '#/device/insets'
import {Button} from '#/ui/Button'
import {shadow} from '#/ui/Style'

/** A bar below a feed or its comments, with a button that opens the composer. */
export const NewMessageBar = ({text, onPress}: {text: string; onPress: () => void}) => (
  <View style={[styles.bar, {paddingBottom: 8 + useBottomInset()}]}>
    <Button text={text} icon={iconIDs['square-edit-outline']} textStyle={{fontWeight: 'bold'}} onPress={onPress} />
  </View>
)

const styles = StyleSheet.create({
  bar: {width: '100%', paddingTop: 8, backgroundColor: 'white', ...shadow(0.15, 8)},
})
