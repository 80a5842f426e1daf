import {View} from 'react-native'
import {Glob} from '#/services/Glob'
import {Lottie} from '#/ui/Lottie'
import {useTimedOut} from '#/ui/useTimedOut'
import arrow from '#resources/animations/arrow.json'

const {height} = Glob.get('dimensions')

/** An arrow that points to the button below. Its animation starts after a second, and plays once. */
export function DrawnArrow() {
  const isStarted = useTimedOut(true, 1000)
  return (
    <View style={{width: '100%', height: height / 8}}>
      {isStarted ? (
        <Lottie
          source={arrow}
          autoPlay
          loop={false}
          // The layer of the arrow has this name in the animation.
          colorFilters={[{keypath: 'surface11095', color: Glob.get('vantiloYellow')}]}
        />
      ) : null}
    </View>
  )
}
