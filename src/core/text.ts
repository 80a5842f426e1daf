export const capitalize = (text: string) => text.charAt(0).toUpperCase() + text.slice(1)

/** An order to sort by, in which capitals come before small letters. */
export const compareTexts = (a = '', b = '') => (a < b ? -1 : Number(a > b))

const plainForms: Record<string, string> = {ß: 'ss', æ: 'ae', œ: 'oe', ø: 'o', đ: 'd', ð: 'd', þ: 'th', ł: 'l', ı: 'i'}

/** As searches compare texts: José is found by "jose", and O’Neil by the apostrophe that the keyboard has. */
export function plainLetters(text: string) {
  // Long lists are looked through at every key, and most texts need no more.
  if (/^[ -~]*$/.test(text)) return text.toLowerCase()
  return text
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .replace(/[‘’ʼ]/g, "'")
    .toLowerCase()
    .replace(/[ßæœøđðþłı]/g, letter => plainForms[letter] ?? letter)
}

/** Cuts a long text; unless told otherwise it comes out as one line. */
export function truncate(text: string, length: number, flatten = true) {
  const line = flatten ? text.replaceAll('\n', '  ') : text
  // Half an emoji is no character.
  return line.length > length ? `${line.slice(0, length).replace(/[\uD800-\uDBFF]$/, '')}...` : line
}

/** A bullet before every line that holds something, unless it has one. */
export const addBulletPoints = (text?: string | null) =>
  `• ${(text ?? '').replace(/^• ?/, '').replace(/\n(?!\n)(• ?)?/g, '\n• ')}`
export const withoutBulletPoints = (text: string) => text.replace(/^• ?/gm, '')

/** Addresses that the phone itself answers, with a call or an e-mail. */
export const isForPhone = (address: string) => /^(mailto|tel|sms):/i.test(address.trim())

/** People leave out how an address begins, and phones raise its first letter. */
export function webAddress(typed: string) {
  const address = typed.trim().replace(/^https?:/i, start => start.toLowerCase())
  return address.includes('http') || isForPhone(address) ? address : `https://${address}`
}

export const isEmail = (text: string) => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text)

/** However a line groups it: ten to twelve digits, or up to fifteen that begin with a country's code. */
export const isPhoneNumber = (text: string) =>
  text.split('\n').some(line => /^(\+?\d{10,12}|(\+|00)[1-9]\d{7,14})$/.test(line.replace(/[-\s().]/g, '')))

/** After a country's code, "(0)" is dialled only by those who leave that out. */
export const fromAbroad = (number: string) => (/^[^\d+]*(\+|00)/.test(number) ? number.replace('(0)', '') : number)

/** What to dial of a number as people write it: "+44 (0)20 7946 0958 ext. 12" is reached by +442079460958. */
export function dialled(text: string) {
  const [number = ''] = text.match(/^\D*\d[\d\s()./·\u2010-\u2014-]*/) ?? []
  const digits = fromAbroad(number).replace(/\D/g, '')
  return /^[^\d+]*\+/.test(number) ? `+${digits}` : digits
}

/** Lets a text fill a box without growing huge. */
export const fontSizeAdjustedToFit = (text: string, width: number, height: number) =>
  Math.min(48, Math.sqrt((width * height) / text.length))

/** "1 phone credit", "2 phone credits", also "0 phone credits" */
export const counted = (count: number, one: string) => `${count.toLocaleString()} ${one}${count === 1 ? '' : 's'}`
