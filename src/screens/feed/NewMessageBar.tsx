import {StyleSheet, View} from 'react-native'
import {useBottomInset} from '#/device/insets'
import {Button} from '#/ui/Button'
import {shadow} from '#/ui/Style'

/** Below a chat or a thread: opens the composer. */
export const NewMessageBar = ({text, onPress}: {text: string; onPress: () => void}) => (
  <View style={[styles.bar, {paddingBottom: 8 + useBottomInset()}]}>
    <Button
      text={text}
      icon="0a94f591-4df6-4f80-abc5-2c374cf25eb9"
      textStyle={{fontWeight: 'bold'}}
      onPress={onPress}
    />
  </View>
)

const styles = StyleSheet.create({
  bar: {width: '100%', paddingTop: 8, backgroundColor: 'white', ...shadow(0.15, 8)},
})
