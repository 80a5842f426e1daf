import type {StyleProp, TextStyle} from 'react-native'
import {Style} from './Style'
import {Text} from './Text'

type Props = {text?: string; isOptional?: boolean; style?: StyleProp<TextStyle>}

/** What a form field asks for. */
export const FieldHeading = ({text, isOptional, style}: Props) =>
  text ? (
    <Text style={[Style.get('headerText'), style]}>
      {text}
      {isOptional ? <Text style={{fontWeight: 'normal', color: '#aaa'}}> (optional)</Text> : null}
    </Text>
  ) : null
