import type {StyleProp, TextStyle} from 'react-native'
import {Text} from '#/ui/Text'
import {useLate} from '#/ui/useLate'

/** After this time, the message says that the answers are late, in ms. */
const patience = 5000
const late =
  "Your answers haven't arrived yet. They're kept on this device, and we'll send them as soon as this app is open and has a connection."

type Props = {text: string; isThrough: boolean; style?: StyleProp<TextStyle>}

/** The text that replaces a form after it was submitted. */
export const Thanks = ({text, isThrough, style}: Props) => (
  <Text role="status" style={style}>
    {useLate(!isThrough, patience) ? late : text}
  </Text>
)
