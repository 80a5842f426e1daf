import {useState} from 'react'
import {StyleSheet} from 'react-native'
import {Analytics} from '#/services/Analytics'
import {Glob} from '#/services/Glob'
import {Lottie} from '#/ui/Lottie'
import {Touchable} from '#/ui/Touchable'
import {useTimedOut} from '#/ui/useTimedOut'
import scene from '#resources/animations/textsAndCalls.json'
import first from '#resources/animations/textsAndCalls1.json'
import second from '#resources/animations/textsAndCalls2.json'
import third from '#resources/animations/textsAndCalls3.json'

const surprises = [first, second, third]
/** In milliseconds. */
const surpriseDuration = 4500

/** Animation above the sent messages. Each tap plays another short animation over it. */
export function MessagingHeaderAnimation() {
  const [taps, setTaps] = useState(0)
  const isOver = useTimedOut(taps, surpriseDuration)
  const surprise = taps > 0 && !isOver ? surprises[(taps - 1) % surprises.length] : undefined

  return (
    <Touchable
      activeOpacity={0.9}
      accessibilityLabel="Messages on their way"
      disabled={surprise !== undefined}
      style={styles.box}
      onPress={() => {
        Analytics.logEvent('touch_textsAndCalls_headerAnimation')
        setTaps(taps + 1)
      }}
    >
      <Lottie source={scene} autoPlay loop />
      {surprise ? (
        <Lottie source={surprise} autoPlay loop={false} resizeMode="cover" style={StyleSheet.absoluteFill} />
      ) : null}
    </Touchable>
  )
}

const {width, height} = Glob.get('dimensions')

const styles = StyleSheet.create({
  box: {width, height: height / 4, alignSelf: 'center', alignItems: 'center', justifyContent: 'center'},
})
