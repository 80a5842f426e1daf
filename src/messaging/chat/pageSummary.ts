import {Parser} from 'htmlparser2'

/** What a web page says of itself for those who pass on its address. */
export function pageSummary(html: string) {
  const said = new Map<string, string>()
  let isTitle = false
  const parser = new Parser({
    onopentag(name, {property, name: key = property, content}) {
      isTitle = name === 'title' && !said.has('title')
      if (name === 'meta' && key && content && !said.has(key)) said.set(key, content)
    },
    ontext(text) {
      if (isTitle) said.set('title', (said.get('title') ?? '') + text)
    },
    onclosetag() {
      isTitle = false
    },
  })
  parser.end(html)
  const first = (...keys: string[]) => keys.map(key => said.get(key)?.trim()).find(Boolean)
  return {
    title: first('og:title', 'title'),
    description: first('og:description', 'description'),
    image: first('og:image'),
  }
}
