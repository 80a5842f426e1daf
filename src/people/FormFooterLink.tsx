import type {ReactNode} from 'react'
import {type StyleProp, StyleSheet, type TextStyle} from 'react-native'
import {keyPressProps} from '#/device/keyPressProps'
import {Text} from '#/ui/Text'

type Props = {onPress: () => void; style?: StyleProp<TextStyle>; children: ReactNode}

/** The link below a log-in or sign-up form that leads elsewhere, such as to the other form. */
export const FormFooterLink = ({onPress, style, children}: Props) => (
  <Text role="link" {...keyPressProps} style={[styles.text, style]} onPress={onPress}>
    {children}
  </Text>
)

const styles = StyleSheet.create({text: {marginTop: 40, padding: 5, textAlign: 'center', color: '#6b6b6b'}})
