import type {StyleProp, TextStyle} from 'react-native'
import {Text} from '#/ui/Text'
import {useIsReplyLate} from '#/ui/useIsReplyLate'

const delayedText =
  "Your answers haven't arrived yet. They're kept on this device, and we'll send them as soon as this app is open and has a connection."

type Props = {text: string; isDelivered: boolean; style?: StyleProp<TextStyle>}

/**
 * The text that replaces a form after it was submitted. If the response is late or the device is offline, it says that
 * the answers are still waiting to be sent.
 */
export const Thanks = ({text, isDelivered, style}: Props) => (
  <Text role="status" style={style}>
    {useIsReplyLate(!isDelivered) ? delayedText : text}
  </Text>
)
