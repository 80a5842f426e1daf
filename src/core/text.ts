export const capitalize = (text: string) => text.charAt(0).toUpperCase() + text.slice(1)

/** An order to sort by, in which capitals come before small letters. */
export const compareTexts = (a = '', b = '') => (a < b ? -1 : Number(a > b))

/** Cuts a long text; unless told otherwise it comes out as one line. */
export function truncate(text: string, length: number, flatten = true) {
  const line = flatten ? text.replaceAll('\n', '  ') : text
  // Half an emoji is no character.
  return line.length > length ? `${line.slice(0, length).replace(/[\uD800-\uDBFF]$/, '')}...` : line
}

/** A bullet before every line that holds something. */
export const addBulletPoints = (text?: string | null) => `• ${(text ?? '').replace(/\n(?!\n)/g, '\n• ')}`

/** People leave out how an address begins. */
export const webAddress = (typed: string) => (typed.includes('http') ? typed.trim() : `https://${typed.trim()}`)

export const isEmail = (text: string) => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text)

export const isPhoneNumber = (text: string) =>
  text.split('\n').some(line => /^\+?\(?\d{3}\)?[-\s.]?\d{3}[-\s.]?\d{4,6}$/.test(line))

/** Lets a text fill a box without growing huge. */
export const fontSizeAdjustedToFit = (text: string, width: number, height: number) =>
  Math.min(48, Math.sqrt((width * height) / text.length))

/** "1 phone credit", "2 phone credits", also "0 phone credits" */
export const counted = (count: number, one: string) => `${count.toLocaleString()} ${one}${count === 1 ? '' : 's'}`
