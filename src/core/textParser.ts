import type {SheetRow} from './googleSheets'
import type {Member} from './records'
import {addBulletPoints} from './text'

type Navigate = (title: string, url: string) => void

/** A tappable part of a text: the props of the link component. */
type TextLink = {
  type: 'phone' | 'email' | 'web'
  link: string
  text: string
  navigate?: Navigate
  textStyle?: {textDecorationLine: 'underline'}
}

export type TextPiece = string | TextLink

type Options = {
  /** Inside a data feed: the spreadsheet row for which this text is shown. */
  dataSourceRow?: SheetRow | null
  navigateToLink?: Navigate
  bulletPoints?: boolean
  user?: Member | null
}

const linkTypes = new Map<string, TextLink['type']>([
  ['p', 'phone'],
  ['e', 'email'],
])

/** Fields of the current member that placeholders may show. */
const readableFields = ['firstName', 'lastName', 'email', 'phoneNumber', 'uid'] as const

function fillPlaceholder(token: string, {dataSourceRow, navigateToLink, user}: Options): TextPiece {
  if (token.indexOf(':') === 1) {
    const link = token.slice(2)
    return {type: linkTypes.get(token.charAt(0)) ?? 'web', link, text: link, navigate: navigateToLink}
  }
  const [name = '', fallback = ''] = token.split(' || ')
  if (user && name.startsWith('member.')) {
    const field = readableFields.find(readable => name === `member.${readable}`)
    return (field && user[field]) || fallback
  }
  if (!dataSourceRow) return ''
  return (Object.hasOwn(dataSourceRow, name) && dataSourceRow[name]) || fallback
}

/**
 * Fills the placeholders of a text: {{p:phone}}, {{e:email}} and {{w:web}} links, {{member.firstName || friend}},
 * and {{Column || fallback}} of the data row.
 */
export function resolvePlaceholders(text: string | null | undefined, options: Options = {}): TextPiece[] {
  if (!text) return []
  const [first = '', ...others] = (options.bulletPoints ? addBulletPoints(text) : text).split('{{')
  if (!others.length) return [first]
  return [first, ...others].flatMap(piece => {
    const [token = '', rest] = piece.split('}}')
    return rest === undefined ? [piece] : [fillPlaceholder(token, options), rest]
  })
}

/** Joins the pieces into one text. Links become plain text, as a button's title or URL needs it. */
export const plainText = (pieces: TextPiece[]) =>
  pieces.map(piece => (typeof piece === 'string' ? piece : piece.text)).join('')

const addressOrWord = /(https?:\/\/\S+|\b(?!https?:\/\/)[a-z\d-]+(?:\.[a-z\d-]{2,3})?\b)/i

/** Splits a text into URLs, words and the characters between them. A short domain such as "example.org" is one word. */
export const splitIntoURLsAndWords = (text?: string | null) => (text ?? '').split(addressOrWord)

const asLink = (entry: string, navigate?: Navigate): TextLink => {
  const text = entry.replace(/\}\}$/, '')
  const [url = ''] = text.match(/^.*[^.,/#!$%&*;:{}=\-_~()`]/) ?? []
  return {
    type: 'web',
    link: /^https?:\/\//i.test(url) ? url : `https://${url}`,
    text,
    navigate,
    textStyle: {textDecorationLine: 'underline'},
  }
}

/** Makes the URLs in a plain text tappable. */
export const linkifyURLs = (text: string | null | undefined, navigate?: Navigate): TextPiece[] =>
  splitIntoURLsAndWords(text)
    .filter(Boolean)
    .map(entry => (/^(https?:\/\/|[a-z\d-]+\.[a-z\d-])/i.test(entry) ? asLink(entry, navigate) : entry))
