import {use} from 'react'
import type {StyleProp, TextStyle} from 'react-native'
import {openURL} from '#/core/openURL'
import {numberToDial, truncate} from '#/core/text'
import {keyPressProps} from '#/device/keyPressProps'
import {textHitSlop} from '#/device/textHitSlop'
import {BackgroundContext, useAccentColor} from './background'
import {formatWebLinkTitle} from './formatWebLinkTitle'
import {visibleColorOn} from './readable'
import {Text} from './Text'
import {useNavigation} from './useNavigation'

type Props = {
  type?: 'phone' | 'email' | 'web' | 'button'
  link?: string
  text?: string
  /** Title of the page that opens. By default its URL. */
  title?: string
  textStyle?: StyleProp<TextStyle>
  /** Wraps long text instead of truncating it. */
  showsFullText?: boolean
  /** Opens web links if there is no `navigation`. */
  navigate?: (title: string, url: string) => void
  openExternally?: boolean
  /** For the type "button". */
  onPress?: () => void
}

/** Tappable text that calls a number, writes an e-mail, opens a page or runs `onPress`. */
export function TouchableLink({
  type,
  link = '',
  text = '',
  title = formatWebLinkTitle(link),
  showsFullText,
  textStyle,
  navigate,
  openExternally,
  onPress,
}: Props) {
  const navigation = useNavigation()
  const accent = useAccentColor()
  const color = visibleColorOn(use(BackgroundContext), accent)
  // If the colour has to change for this background, the link may look like plain text. So it is underlined.
  const look = {color, textDecorationLine: color === accent ? undefined : 'underline'} as const
  const openPage = () => {
    if (openExternally) openURL(link)
    else if (navigation) navigation.push('webNav', {title, url: link})
    else navigate?.(title, link)
  }
  const actions = {
    phone: () => openURL(`tel:${numberToDial(link)}`),
    email: () => openURL(`mailto:${link}`),
    web: openPage,
    button: () => onPress?.(),
  }

  return (
    <Text role="link" {...keyPressProps} style={[textHitSlop, look, textStyle]} onPress={type && actions[type]}>
      {showsFullText ? text : truncate(text, 80)}
    </Text>
  )
}
