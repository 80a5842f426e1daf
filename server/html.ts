const entities: Record<string, string> = {'&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;'}

/** Finished HTML code. `html` inserts it without escaping it. */
export class Markup {
  readonly text: string

  constructor(text: string) {
    this.text = text
  }
}

/** Values that can be inserted into HTML. `null`, `undefined` and `false` render nothing. */
type Part = Markup | string | number | null | undefined | false | Part[]

const render = (part: Part): string => {
  if (part instanceof Markup) return part.text
  if (Array.isArray(part)) return part.map(render).join('')
  return part == null || part === false ? '' : String(part).replace(/[&<>"']/g, letter => entities[letter] ?? '')
}

/** A template for HTML. All inserted values are escaped, except for `Markup`. */
export const html = (literals: TemplateStringsArray, ...parts: Part[]) =>
  new Markup(literals.reduce((text, next, n) => text + render(parts[n - 1]) + next))

type Attributes = Record<string, string | number | boolean | null | undefined>

/** The attributes of an HTML element, such as ` name="email" required`. Leaves out those that are false or missing. */
export const attributes = (values: Attributes) =>
  Object.entries(values).map(([name, value]) => {
    if (value == null || value === false) return null
    return value === true ? html` ${name}` : html` ${name}="${value}"`
  })
