const entities: Record<string, string> = {'&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;'}

/** HTML that is ready to be shown, unlike a text. */
export class Markup {
  readonly text: string

  constructor(text: string) {
    this.text = text
  }
}

/** What can stand in a page: nothing comes of `null`, `undefined` and `false`. */
type Part = Markup | string | number | null | undefined | false | Part[]

const write = (part: Part): string => {
  if (part instanceof Markup) return part.text
  if (Array.isArray(part)) return part.map(write).join('')
  return part == null || part === false ? '' : String(part).replace(/[&<>"']/g, letter => entities[letter] ?? '')
}

/** Whatever is put into it shows as it is written, and never becomes HTML by itself. */
export const html = (fixed: TemplateStringsArray, ...parts: Part[]) =>
  new Markup(fixed.reduce((text, next, n) => text + write(parts[n - 1]) + next))

type Attributes = Record<string, string | number | boolean | null | undefined>

export const attributes = (given: Attributes) =>
  Object.entries(given).map(([name, value]) => {
    if (value == null || value === false) return null
    return value === true ? html` ${name}` : html` ${name}="${value}"`
  })
