import type {StyleProp, TextStyle} from 'react-native'
import {Text} from '#/ui/Text'
import {useLateReply} from '#/ui/useLateReply'

const late =
  "Your answers haven't arrived yet. They're kept on this device, and we'll send them as soon as this app is open and has a connection."

type Props = {text: string; isThrough: boolean; style?: StyleProp<TextStyle>}

/** The text that replaces a form after it was submitted. */
export const Thanks = ({text, isThrough, style}: Props) => (
  <Text role="status" style={style}>
    {useLateReply(!isThrough) ? late : text}
  </Text>
)
