import {LinkifyIt} from 'linkify-it'
import type {StyleProp, TextStyle} from 'react-native'
import {completeURL} from '#/core/text'
import {replaceDotsBetweenSentences} from './replaceDotsBetweenSentences'
import {Text, type TextProps} from './Text'
import {TouchableLink} from './TouchableLink'

/** Finds web and e-mail addresses. `null` turns off two other kinds of links, which the app doesn't open. */
const linkify = new LinkifyIt({fuzzyLink: true}).add('ftp:', null).add('//', null)

const cjkCharacters = '\u2e80-\u9fff\uf900-\ufaff\uff00-\uffef'
const beforeAddress = new RegExp(`[${cjkCharacters}](?=https?://|www\\.|[\\w.+-]+@[\\w-]+\\.)`, 'gi')
const afterAddress = new RegExp(`((?:https?://|www\\.|@)[\\w.-]+\\.[a-z]{2,})[${cjkCharacters}]`, 'gi')

/**
 * Adds missing spaces, so that the link finder finds the right links. Spaces may be missing
 * - around links in Chinese and Japanese, where words aren't separated
 * - between two sentences: "on the lawn.Be there" seems to contain a link
 *
 * Each added space replaces one character, so the positions of the links stay the same.
 */
const separateLinks = (text: string) =>
  replaceDotsBetweenSentences(text.replace(beforeAddress, ' ').replace(afterAddress, '$1 '))

/** The links in a text, to web pages and e-mail addresses, with their positions. */
export const linksIn = (text: string) =>
  (linkify.match(separateLinks(text)) ?? []).map(({index, lastIndex, raw, schema, url}) => {
    const email = schema === 'mailto:' ? url.replace('mailto:', '') : undefined
    return {start: index, end: lastIndex, text: raw, email, page: email ? undefined : completeURL(raw)}
  })

type Props = {
  text: string
  /** Title of the screen on which the web pages open. By default their URL. */
  pageTitle?: string
  linkStyle?: StyleProp<TextStyle>
}

/** A text written by users, with tappable links. */
export const LinkedText = ({text, pageTitle, linkStyle, ...props}: Omit<TextProps, 'children'> & Props) => (
  <Text selectable {...props}>
    <InlineLinkedText text={text} pageTitle={pageTitle} linkStyle={linkStyle} />
  </Text>
)

/** The same as `LinkedText`, to be rendered inside a `Text`. */
export function InlineLinkedText({text, pageTitle, linkStyle}: Props) {
  const links = linksIn(text)
  return (
    <>
      {links.flatMap(({start, end, text: linkText, email, page}, index) => [
        text.slice(links[index - 1]?.end ?? 0, start),
        <TouchableLink
          key={end}
          type={email ? 'email' : 'web'}
          link={email ?? page}
          text={linkText}
          // Wraps long links instead of truncating them.
          showsFullText
          title={pageTitle}
          textStyle={[{textDecorationLine: 'underline'}, linkStyle]}
        />,
      ])}
      {text.slice(links.at(-1)?.end ?? 0)}
    </>
  )
}
