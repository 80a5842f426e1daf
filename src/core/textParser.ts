import type {SheetRow} from './googleSheets'
import type {Member} from './records'
import {addBulletPoints} from './text'

type Navigate = (title: string, url: string) => void

/** A tappable piece, as the link widget takes it. */
type TextLink = {
  type: 'phone' | 'email' | 'web'
  link: string
  text: string
  navigate?: Navigate
  textStyle?: {textDecorationLine: 'underline'}
}

export type TextPiece = string | TextLink

type Options = {
  /** The spreadsheet row that the screen shows. */
  dataSourceRow?: SheetRow | null
  navigateToLink?: Navigate
  bulletPoints?: boolean
  user?: Member | null
}

const linkTypes = new Map<string, TextLink['type']>([
  ['p', 'phone'],
  ['e', 'email'],
])

/** What texts may tell about the member who reads them. */
const readableFields = ['firstName', 'lastName', 'email', 'phoneNumber', 'uid'] as const

function fill(token: string, {dataSourceRow, navigateToLink, user}: Options): TextPiece {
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
export function textParser(text: string | null | undefined, options: Options = {}): TextPiece[] {
  if (!text) return []
  const [first = '', ...others] = (options.bulletPoints ? addBulletPoints(text) : text).split('{{')
  if (!others.length) return [first]
  return [first, ...others].flatMap(piece => {
    const [token = '', after] = piece.split('}}')
    return after === undefined ? [piece] : [fill(token, options), after]
  })
}

/** For places that hold no links, such as a button's title or target. */
export const plainText = (pieces: TextPiece[]) =>
  pieces.map(piece => (typeof piece === 'string' ? piece : piece.text)).join('')

const addressOrWord = /(https?:\/\/\S+|\b(?!https?:\/\/)[a-z\d-]+(?:\.[a-z\d-]{2,3})?\b)/i

/** Cuts a text into addresses, words (a short domain is one) and what stands between them. */
export const detectUrls = (text?: string | null) => (text ?? '').split(addressOrWord)

const asLink = (entry: string, navigate?: Navigate): TextLink => {
  const text = entry.replace(/\}\}$/, '')
  const [address = ''] = text.match(/^.*[^.,/#!$%&*;:{}=\-_~()`]/) ?? []
  return {
    type: 'web',
    link: /^https?:\/\//i.test(address) ? address : `https://${address}`,
    text,
    navigate,
    textStyle: {textDecorationLine: 'underline'},
  }
}

/** Makes the web addresses of a plain text tappable. */
export const textParserDetectURLs = (text: string | null | undefined, navigate?: Navigate): TextPiece[] =>
  detectUrls(text)
    .filter(Boolean)
    .map(entry => (/^(https?:\/\/|[a-z\d-]+\.[a-z\d-])/i.test(entry) ? asLink(entry, navigate) : entry))
