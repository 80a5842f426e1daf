import {View} from 'react-native'
import pulse from '#resources/animations/pulse.json'
import {Lottie} from './Lottie'

/** Beats at the top right corner of what has news, which may name it by its id as its description. */
export const NotificationPulse = ({id, size, offset}: {id?: string; size: number; offset: number}) => (
  <View
    id={id}
    aria-label={id && 'New'}
    style={{position: 'absolute', top: -offset, right: -offset, width: size, height: size, pointerEvents: 'none'}}
  >
    <Lottie source={pulse} autoPlay loop />
  </View>
)
