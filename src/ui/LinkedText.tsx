import {LinkifyIt} from 'linkify-it'
import type {StyleProp, TextStyle} from 'react-native'
import {completeURL} from '#/core/text'
import {separateSentences} from './separateSentences'
import {Text, type TextProps} from './Text'
import {TouchableLink} from './TouchableLink'

const finder = new LinkifyIt({fuzzyLink: true}).add('ftp:', null).add('//', null)

const signs = '\u2e80-\u9fff\uf900-\ufaff\uff00-\uffef'
const beforeAddress = new RegExp(`[${signs}](?=https?://|www\\.|[\\w.+-]+@[\\w-]+\\.)`, 'gi')
const afterAddress = new RegExp(`((?:https?://|www\\.|@)[\\w.-]+\\.[a-z]{2,})[${signs}]`, 'gi')

/**
 * The link finder needs spaces around an address. Chinese and Japanese don't write them, and others forget some. The
 * length stays.
 */
const apart = (text: string) => separateSentences(text.replace(beforeAddress, ' ').replace(afterAddress, '$1 '))

/** The addresses of web pages and mailboxes in a text, with their places. */
export const linksIn = (text: string) =>
  (finder.match(apart(text)) ?? []).map(({index, lastIndex, raw, schema, url}) => {
    const mailbox = schema === 'mailto:' ? url.replace('mailto:', '') : undefined
    return {start: index, end: lastIndex, text: raw, mailbox, page: mailbox ? undefined : completeURL(raw)}
  })

type Props = {
  text: string
  /** Of the pages that open; otherwise their addresses. */
  pageTitle?: string
  linkStyle?: StyleProp<TextStyle>
}

/** What people wrote, with its links to tap. */
export const LinkedText = ({text, pageTitle, linkStyle, ...props}: Omit<TextProps, 'children'> & Props) => (
  <Text selectable {...props}>
    <Linked text={text} pageTitle={pageTitle} linkStyle={linkStyle} />
  </Text>
)

/** The same, to stand inside a `Text`. */
export function Linked({text, pageTitle, linkStyle}: Props) {
  const links = linksIn(text)
  return (
    <>
      {links.flatMap(({start, end, text: shown, mailbox, page}, at) => [
        text.slice(links[at - 1]?.end ?? 0, start),
        <TouchableLink
          key={end}
          type={mailbox ? 'email' : 'web'}
          link={mailbox ?? page}
          text={shown}
          isWhole
          title={pageTitle}
          textStyle={[{textDecorationLine: 'underline'}, linkStyle]}
        />,
      ])}
      {text.slice(links.at(-1)?.end ?? 0)}
    </>
  )
}
