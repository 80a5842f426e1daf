const entities: Record<string, string> = {'&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;'}

/** HTML code, which isn't escaped any more. */
export class Markup {
  readonly text: string

  constructor(text: string) {
    this.text = text
  }
}

/** Values that can be inserted into HTML. `null`, `undefined` and `false` render nothing. */
type Part = Markup | string | number | null | undefined | false | Part[]

const write = (part: Part): string => {
  if (part instanceof Markup) return part.text
  if (Array.isArray(part)) return part.map(write).join('')
  return part == null || part === false ? '' : String(part).replace(/[&<>"']/g, letter => entities[letter] ?? '')
}

/** A template for HTML. All inserted values are escaped, except for `Markup`. */
export const html = (fixed: TemplateStringsArray, ...parts: Part[]) =>
  new Markup(fixed.reduce((text, next, n) => text + write(parts[n - 1]) + next))

type Attributes = Record<string, string | number | boolean | null | undefined>

export const attributes = (given: Attributes) =>
  Object.entries(given).map(([name, value]) => {
    if (value == null || value === false) return null
    return value === true ? html` ${name}` : html` ${name}="${value}"`
  })
