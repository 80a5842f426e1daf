import {useEffect, useRef} from 'react'
import {View} from 'react-native'
import {Glob} from '#/services/Glob'
import {Lottie, type LottieHandle} from '#/ui/Lottie'
import arrow from '#resources/animations/arrow.json'

const {height} = Glob.get('dimensions')

/** Draws itself once, towards the button below. */
export function DrawnArrow() {
  const player = useRef<LottieHandle>(null)

  useEffect(() => {
    const timer = setTimeout(() => player.current?.play(), 1000)
    return () => clearTimeout(timer)
  }, [])

  return (
    <View style={{width: '100%', height: height / 8}}>
      <Lottie
        source={arrow}
        animationRef={player}
        autoPlay={false}
        loop={false}
        colorFilters={[{keypath: 'surface11095', color: Glob.get('vantiloYellow')}]}
      />
    </View>
  )
}
