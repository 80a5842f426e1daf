import {readPage} from './publicWeb.ts'

const entities: Record<string, string> = {
  amp: '&',
  lt: '<',
  gt: '>',
  quot: '"',
  apos: "'",
  nbsp: ' ',
  ndash: '–',
  mdash: '—',
}

// Limits the work for one page, since all other requests wait meanwhile. The beginning of a page and of each text is
// enough.
const maxTags = 20_000
const maxTextLength = 2000

/** Decodes the entities in a piece of HTML and puts the text on one line. */
const plainText = (html = '') =>
  html
    .slice(0, maxTextLength)
    .replace(/&(?:#(x?)([0-9a-f]{1,6})|([a-z]{2,8}));/gi, (whole, hex, code, name) => {
      if (name) return entities[name.toLowerCase()] ?? whole
      const point = Number.parseInt(code, hex ? 16 : 10)
      return point <= 0x10ffff ? String.fromCodePoint(point) : ''
    })
    .replace(/\s+/g, ' ')
    .trim()

const attribute = (tag: string, name: string) => {
  const [, value] = new RegExp(`(?:^|\\s)${name}\\s*=\\s*("[^"]*"|'[^']*'|[^\\s"']+)`, 'i').exec(tag) ?? []
  return plainText(value?.replace(/^["']|["']$/g, ''))
}

/** Finds an organisation's name, description, colour and contact data on its page. */
export function describeWebsite(html: string, url: URL) {
  const tags = html
    .matchAll(/<([a-z][a-z0-9]*)\b([^<>]*)>([^<]*)/gi)
    .take(maxTags)
    .map(([, name = '', attributes = '', text = '']) => ({
      name: name.toLowerCase(),
      attributes,
      text: plainText(text),
    }))
    .toArray()
  const tagsNamed = (name: string) => tags.filter(tag => tag.name === name)
  const meta = (key: string) => {
    const tag = tagsNamed('meta').find(({attributes}) =>
      [attribute(attributes, 'name'), attribute(attributes, 'property')].includes(key),
    )
    return tag && attribute(tag.attributes, 'content')
  }
  const links = tagsNamed('a').map(({attributes, text}) => ({text, href: attribute(attributes, 'href')}))
  const contact = (scheme: string) =>
    links
      .find(({href}) => href.startsWith(scheme))
      ?.href.slice(scheme.length)
      .split('?')[0] || undefined

  const titleParts = (tagsNamed('title')[0]?.text ?? '')
    .split(/\s[|–—·-]\s/)
    .filter(part => !/^(home|welcome)$/i.test(part))
  /** Pages that the site's own menu seems to link to. */
  const pages = new Map<string, {title: string; url: string}>()
  for (const {text, href} of links) {
    const page = URL.parse(href, url)
    const isMenuItem = text.length > 2 && text.length <= 25 && !/^(home|skip|log ?in|sign)/i.test(text)
    if (!isMenuItem || page?.host !== url.host || page.pathname === url.pathname || pages.has(page.pathname)) continue
    pages.set(page.pathname, {title: text, url: page.href})
  }

  const color = meta('theme-color')
  return {
    name: (meta('og:site_name') || titleParts[0] || url.hostname.replace(/^www\./, '')).slice(0, 60),
    description:
      meta('description') || meta('og:description') || (tagsNamed('p').find(({text}) => text.length > 40)?.text ?? ''),
    color: color && /^#[0-9a-f]{6}$/i.test(color) ? color : undefined,
    email: contact('mailto:'),
    phone: contact('tel:'),
    pages: [...pages.values()].slice(0, 4),
  }
}

export async function readWebsite(link: string) {
  const {html, url} = await readPage(link)
  return {...describeWebsite(html, url), url: url.href}
}
