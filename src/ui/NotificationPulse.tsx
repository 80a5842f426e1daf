import {View} from 'react-native'
import pulse from '#resources/animations/pulse.json'
import {Lottie} from './Lottie'

/** Beats at the top right corner of what has news. */
export const NotificationPulse = ({size, offset}: {size: number; offset: number}) => (
  <View style={{position: 'absolute', top: -offset, right: -offset, width: size, height: size, pointerEvents: 'none'}}>
    <Lottie source={pulse} autoPlay loop />
  </View>
)
