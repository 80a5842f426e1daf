import {View} from 'react-native'
import {Pulse} from './Pulse'

/**
 * Props for an element with news: they make screen readers say "New" there. `id` is the id of the dot that marks the
 * element, such as a `NotificationPulse`. Phones use the hint, browsers the description.
 */
export const notificationHintProps = (id: string) => ({accessibilityHint: 'New', 'aria-describedby': id})

/** A pulsing dot at the top right corner of an element with news. That element also needs `notificationHintProps`. */
export const NotificationPulse = ({id, size, offset}: {id: string; size: number; offset: number}) => (
  <View
    id={id}
    // Screen readers read the dot only as the description of its element.
    aria-hidden
    aria-label="New"
    style={{position: 'absolute', top: -offset, right: -offset, width: size, height: size, pointerEvents: 'none'}}
  >
    <Pulse />
  </View>
)
