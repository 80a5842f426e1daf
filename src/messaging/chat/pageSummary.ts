import {Parser} from 'htmlparser2'

/** Extracts title, description and image from the HTML of a page, for link previews. */
export function pageSummary(html: string) {
  const tags = new Map<string, string>()
  let isTitle = false
  const parser = new Parser({
    onopentag(name, {property, name: key = property, content}) {
      isTitle = name === 'title' && !tags.has('title')
      if (name === 'meta' && key && content && !tags.has(key)) tags.set(key, content)
    },
    ontext(text) {
      if (isTitle) tags.set('title', (tags.get('title') ?? '') + text)
    },
    onclosetag() {
      isTitle = false
    },
  })
  parser.end(html)
  const first = (...keys: string[]) => keys.map(key => tags.get(key)?.trim()).find(Boolean)
  return {
    title: first('og:title', 'title'),
    description: first('og:description', 'description'),
    image: first('og:image'),
  }
}
