import {StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {barHeight} from '#/ui/barSizes'
import {Lottie} from '#/ui/Lottie'
import snow from '#resources/animations/snow.json'

/** A snow animation behind the elements that follow it. */
export const Snow = () => (
  <View aria-hidden style={styles.sky}>
    <Lottie source={snow} autoPlay resizeMode="cover" />
  </View>
)

/** The height of the screen below the bar. */
export const screenHeightBelowBar = Glob.get('dimensions').height - barHeight

const styles = StyleSheet.create({
  sky: {position: 'absolute', inset: 0, height: screenHeightBelowBar, overflow: 'hidden', pointerEvents: 'none'},
})
