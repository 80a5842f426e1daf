import type {StyleProp, TextStyle} from 'react-native'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Text} from '#/ui/Text'
import {TouchableLink} from '#/ui/TouchableLink'

type Props = {
  /** The style of the whole text, including the links. */
  style?: StyleProp<TextStyle>
  /** Text before the links. */
  message?: string
}

/** Links to the platform's terms, and to the app's own terms if it has any. */
export function PrivacyAndTerms({style, message = ''}: Props) {
  const {termsOfServiceLink, names} = Rex.getConfig() ?? {}
  const link = (text: string, url: string) => (
    <TouchableLink type="web" text={text} link={url} textStyle={[style, {textDecorationLine: 'underline'}]} />
  )

  return (
    <Text style={style}>
      {message ? `${message}\n` : null}
      {link('Terms of Service', Glob.get('termsOfServiceURL'))} and{' '}
      {link('Privacy Policy', Glob.get('privacyPolicyURL'))}.
      {termsOfServiceLink ? (
        <>
          {message ? '\nYou also agree to the ' : '\n'}
          {link('Terms of Service', termsOfServiceLink)} of {names?.full || 'this app'}.
        </>
      ) : null}
    </Text>
  )
}
