import {useState} from 'react'
import {View, type ViewStyle} from 'react-native'
import {Glob} from '#/services/Glob'
import {Lottie} from '#/ui/Lottie'
import {Touchable} from '#/ui/Touchable'
import scene from '#resources/animations/platformWelcome.json'
import tap from '#resources/animations/platformWelcomeTap.json'

const {height, width} = Glob.get('dimensions')

/** The animation at the bottom of the welcome screen. The first tap plays an effect, later ones do nothing. */
export function WelcomeScene() {
  const [isTapped, setIsTapped] = useState(false)

  return (
    <>
      <Touchable
        activeOpacity={0.7}
        disabled={isTapped}
        onPress={() => setIsTapped(true)}
        // Decorative, so the keyboard and screen readers skip it.
        aria-hidden
        focusable={false}
        style={{position: 'absolute', width: '100%', height: height / 2, bottom: -0.044 * height}}
      >
        <Lottie source={scene} autoPlay loop />
      </Touchable>
      {isTapped ? (
        <>
          <Effect style={{height: height / 6, bottom: -0.038 * height, left: 0.48 * width}} />
          <Effect style={{height: height / 5, bottom: -0.045 * height, right: 0.45 * width}} />
        </>
      ) : null}
    </>
  )
}

const Effect = ({style}: {style: ViewStyle}) => (
  <View style={[{position: 'absolute', width: width / 2, pointerEvents: 'none'}, style]}>
    <Lottie source={tap} autoPlay loop={false} />
  </View>
)
