import type {StyleProp, TextStyle, ViewStyle} from 'react-native'
import type {Navigation} from '#/core/routes'
import {plainText, textParser} from '#/core/textParser'
import {Button} from '#/ui/Button'
import {TextPieces} from '#/ui/TextPieces'
import {type ButtonTarget, followButton} from './buttonTargets'

/** A button as custom screens store it. */
export type ButtonBlock = ButtonTarget & {
  number?: string
  email?: string
  content?: string
  small?: boolean
  flat?: boolean
  outline?: boolean
  isLinkStyle?: boolean
  color?: string
  align?: 'left' | 'center' | 'right'
  style?: StyleProp<ViewStyle>
  textStyle?: StyleProp<TextStyle>
}

const filled = (text?: string) => plainText(textParser(text))

/** The kinds that the shared button carries out by itself. */
const own = {
  button_call: {type: 'call', errorMessage: "This button isn't connected to a phone number."},
  button_email: {type: 'email', errorMessage: "This button isn't connected to an email address."},
  button_sms: {type: 'sms', errorMessage: 'This button has no SMS recipient specified.'},
}

/** A button block as members see it. */
export function ButtonView({item, navigation}: {item: ButtonBlock; navigation: Navigation}) {
  const {small, flat, outline, isLinkStyle, color, align, style, textStyle} = item
  const kind = Object.entries(own).find(([type]) => type === item.type)?.[1]

  return (
    <Button
      text={<TextPieces pieces={textParser(item.title)} />}
      {...kind}
      options={{
        phoneNumber: filled(item.number),
        emailAddress: filled(item.email),
        smsRecipient: item.recipient ? filled(item.recipient) : '123456789',
        smsContent: filled(item.content),
      }}
      onPress={kind ? undefined : () => void followButton(item, navigation)}
      {...{small, flat, outline, isLinkStyle, color, style}}
      align={align === 'center' ? undefined : align}
      textStyle={[{fontWeight: '500'}, textStyle]}
    />
  )
}
