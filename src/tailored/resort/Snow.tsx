import {StyleSheet, View} from 'react-native'
import {Lottie} from '#/ui/Lottie'
import snow from '#resources/animations/snow.json'

/** Falls behind what comes after it. */
export const Snow = () => (
  <View aria-hidden style={styles.sky}>
    <Lottie source={snow} autoPlay resizeMode="cover" />
  </View>
)

const styles = StyleSheet.create({
  sky: {position: 'absolute', inset: 0, height: 500, overflow: 'hidden', pointerEvents: 'none'},
})
