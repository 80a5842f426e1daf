import {View} from 'react-native'
import pulse from '#resources/animations/pulse.json'
import {Lottie} from './Lottie'

/** Tells of the mark where it stands, by its id. The first is for phones, the second for browsers. */
export const markedNew = (id: string) => ({accessibilityHint: 'New', 'aria-describedby': id})

/** Beats at the top right corner of what has news, and which is `markedNew`. */
export const NotificationPulse = ({id, size, offset}: {id: string; size: number; offset: number}) => (
  <View
    id={id}
    // Not part of the name of what it stands on, which tells of it once.
    aria-hidden
    aria-label="New"
    style={{position: 'absolute', top: -offset, right: -offset, width: size, height: size, pointerEvents: 'none'}}
  >
    <Lottie source={pulse} autoPlay loop />
  </View>
)
