import {type ReactNode, useState} from 'react'
import {StyleSheet} from 'react-native'
import afternoon from '#resources/animations/headerAfternoon.json'
import morning from '#resources/animations/headerMorning.json'
import evening from '#resources/animations/headerNight.json'
import surprise from '#resources/animations/headerTap.json'
import {Lottie} from './Lottie'
import {Touchable} from './Touchable'
import {greetings, type TimeOfDay} from './timeOfDay'

const scenes = {
  morning: {source: morning, loop: true, ratio: 99 / 37},
  afternoon: {source: afternoon, loop: true, ratio: 16 / 9},
  evening: {source: evening, loop: false, ratio: 216 / 73},
}

type Props = {time: TimeOfDay; width: number; onPress: () => void; children?: ReactNode}

/** An animated landscape for this time of day. The first tap plays a second animation over it. */
export function HeaderAnimation({time, width, onPress, children}: Props) {
  const [wasTapped, setWasTapped] = useState(false)
  const {source, loop, ratio} = scenes[time]

  return (
    <Touchable
      activeOpacity={0.9}
      disabled={wasTapped}
      accessibilityLabel={children ? undefined : greetings[time].greeting}
      style={{width, height: width / ratio, backgroundColor: greetings[time].sky}}
      onPress={() => {
        onPress()
        setWasTapped(true)
      }}
    >
      <Lottie source={source} autoPlay loop={loop} />
      {wasTapped ? <Lottie source={surprise} autoPlay loop={false} resizeMode="cover" style={styles.surprise} /> : null}
      {children}
    </Touchable>
  )
}

const styles = StyleSheet.create({surprise: {position: 'absolute', inset: 0}})
