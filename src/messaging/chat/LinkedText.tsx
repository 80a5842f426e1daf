import {LinkifyIt} from 'linkify-it'
import type {StyleProp, TextStyle} from 'react-native'
import {Text} from '#/ui/Text'
import {TouchableLink} from '#/ui/TouchableLink'

const finder = new LinkifyIt({fuzzyLink: true}).add('ftp:', null).add('//', null)

/** The addresses of web pages and mailboxes in a text, with their places. */
export const linksIn = (text: string) => finder.match(text) ?? []

type Props = {
  text: string
  openPage: (title: string, url: string) => void
  style?: StyleProp<TextStyle>
  linkStyle?: StyleProp<TextStyle>
}

/** What people wrote, with its links to tap. */
export function LinkedText({text, openPage, style, linkStyle}: Props) {
  const links = linksIn(text)
  return (
    <Text selectable style={style}>
      {links.flatMap(({index, lastIndex, raw, schema, url}, at) => {
        const isMail = schema === 'mailto:'
        return [
          text.slice(links[at - 1]?.lastIndex ?? 0, index),
          <TouchableLink
            key={lastIndex}
            type={isMail ? 'email' : 'web'}
            link={isMail ? url.replace('mailto:', '') : url}
            text={raw}
            navigate={openPage}
            textStyle={[{textDecorationLine: 'underline'}, linkStyle]}
          />,
        ]
      })}
      {text.slice(links.at(-1)?.lastIndex ?? 0)}
    </Text>
  )
}
