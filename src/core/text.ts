export const capitalize = (text: string) => text.charAt(0).toUpperCase() + text.slice(1)

/** Compares by character code for sorting, so capitals come before small letters. */
export const compareStrings = (a = '', b = '') => (a < b ? -1 : Number(a > b))

const plainLetters: Record<string, string> = {
  ß: 'ss',
  æ: 'ae',
  œ: 'oe',
  ø: 'o',
  đ: 'd',
  ð: 'd',
  þ: 'th',
  ł: 'l',
  ı: 'i',
}

/** Simplifies a text for searching, so that "jose" finds "José", and a straight apostrophe finds "O’Neil". */
export function normalizeForSearch(text: string) {
  // Fast path for ASCII: long lists are searched at every keystroke.
  if (/^[ -~]*$/.test(text)) return text.toLowerCase()
  return text
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .replace(/[‘’ʼ]/g, "'")
    .toLowerCase()
    .replace(/[ßæœøđðþłı]/g, letter => plainLetters[letter] ?? letter)
}

/** Shortens a long text. `flatten` also turns it into one line. */
export function truncate(text: string, length: number, flatten = true) {
  const line = flatten ? text.replaceAll('\n', '  ') : text
  // Don't leave half of an emoji at the end.
  return line.length > length ? `${line.slice(0, length).replace(/[\uD800-\uDBFF]$/, '')}...` : line
}

/** Adds a bullet to every line that has none, except to empty lines in the middle of the text. */
export const addBulletPoints = (text?: string | null) =>
  `• ${(text ?? '').replace(/^• ?/, '').replace(/\n(?!\n)(• ?)?/g, '\n• ')}`
export const withoutBulletPoints = (text: string) => text.replace(/^• ?/gm, '')

/** Whether a URL starts an e-mail, a call or a text message instead of opening a web page. */
export const isContactLink = (url: string) => /^(mailto|tel|sms):/i.test(url.trim())

/** Completes a URL that somebody has entered: people leave out "https://", and phones capitalize its first letter. */
export function completeURL(input: string) {
  const url = input.trim().replace(/^https?:/i, start => start.toLowerCase())
  return /^(https?:\/\/|blob:)/.test(url) || isContactLink(url) ? url : `https://${url}`
}

export const isEmail = (text: string) => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text)

/**
 * Whether a line of the text is a phone number: ten to twelve digits, or eight to fifteen with a country code. Spaces,
 * dots, hyphens and brackets are ignored.
 */
export const isPhoneNumber = (text: string) =>
  text.split('\n').some(line => /^(\+?\d{10,12}|(\+|00)[1-9]\d{7,14})$/.test(line.replace(/[-\s().]/g, '')))

/** Removes the "(0)" after a country code: people dial this zero only if they leave out the country code. */
export const withoutTrunkPrefix = (number: string) =>
  /^[^\d+]*(\+|00)/.test(number) ? number.replace('(0)', '') : number

/** The digits to dial for a number as people write it: "+44 (0)20 7946 0958 ext. 12" becomes "+442079460958". */
export function numberToDial(text: string) {
  const [number = ''] = text.match(/^\D*\d[\d\s()./·\u2010-\u2014-]*/) ?? []
  const digits = withoutTrunkPrefix(number).replace(/\D/g, '')
  return /^[^\d+]*\+/.test(number) ? `+${digits}` : digits
}

/** Font size with which a text fills a box, limited for short texts. */
export const fontSizeAdjustedToFit = (text: string, width: number, height: number) =>
  Math.min(48, Math.sqrt((width * height) / text.length))

/** "0 phone credits", "1 phone credit", "2 phone credits" */
export const pluralize = (count: number, singular: string) =>
  `${count.toLocaleString()} ${singular}${count === 1 ? '' : 's'}`
