import type {Json} from '../records.ts'
import {newCode} from './codes.ts'

/** A screen of an app: the data for its tile, and its content. */
export type Screen = {
  txtName: string
  icon: string
  portalType: string
  allowedAccountTypes?: Record<string, boolean>
  restrictedToFeedSubscribers?: true
  content: {[key: string]: Json}
}

/** Splits screens into the two records in which an app stores them. */
export function screenRecords(screens: Record<string, Screen>) {
  const metadata: Record<string, Omit<Screen, 'content'> & {imgName: string}> = {}
  const content: Record<string, Screen['content']> = {}
  for (const [navName, {content: own, ...tile}] of Object.entries(screens)) {
    // `imgName` is the older field for the icon. It is still stored, but always as "web".
    metadata[navName] = {...tile, imgName: 'web'}
    content[navName] = {title: tile.txtName, backgroundColor: '#ffffff', ...own}
  }
  return {metadata, content}
}

type More = {[field: string]: Json}

export const heading = (text: string, more: More = {}) => ({type: 'text_header', text, ...more})
export const text = (words: string, more: More = {}) => ({type: 'text', text: words, ...more})
export const list = (...lines: string[]) => text(lines.join('\n'), {bulletPoints: true})
export const screenButton = (title: string, portal: string, more: More = {}) => ({
  type: 'button_nav',
  title,
  portal,
  ...more,
})
export const horizontalLine = {type: 'horizontal_line'}
export const accordion = (rows: [title: string, body: string][]) => ({
  type: 'expandable_list',
  content: rows.map(([title, body]) => ({
    header: [heading(title, {style: {textAlign: 'left'}, fontSizeMultiplier: 0.7})],
    body: [text(body)],
  })),
})

const emailIn = (words: string) => /[^\s@,;:()<>]+@[^\s@,;:()<>]+\.[a-z]{2,}/i.exec(words)?.[0]
const phoneIn = (words: string) => /\+?\d[\d ().-]{6,18}\d/.exec(words)?.[0]
const linkIn = (words: string) => /\bhttps?:\/\/[^\s"'<>()]+[^\s"'<>().,;!?]/i.exec(words)?.[0]

/** Buttons for the e-mail address, the phone number and the link in a text. */
export function contactButtonsFrom(words: string): Json[] {
  const [email, number, url] = [emailIn(words), phoneIn(words), linkIn(words)]
  return [
    ...(email ? [{type: 'button_email', title: 'Email Us', email}] : []),
    ...(number ? [{type: 'button_call', title: 'Call Us', number}] : []),
    ...(url ? [{type: 'button_web', title: 'Visit Our Website', url}] : []),
  ]
}

export const question = (words: string, more: More = {}) => ({
  type: 'form_question',
  id: newCode(10),
  question: words,
  inputType: 'text',
  answer: '',
  ...more,
})

/** A screen of content blocks. `form` creates one that also contains questions. */
export const customScreen = (txtName: string, icon: string, content: Json[]): Screen => ({
  txtName,
  icon,
  portalType: 'dynamic',
  content: {content},
})
export const form = (txtName: string, icon: string, content: Json[]): Screen => ({
  ...customScreen(txtName, icon, content),
  portalType: 'form',
})
