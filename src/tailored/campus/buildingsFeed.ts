import {School} from '#/services/School'

let lines: string[] = []

/** The titles of the entries of an XML feed, without its own title. */
export async function titlesIn(xml: string) {
  const {XMLParser} = await import('fast-xml-parser')
  const parser = new XMLParser({preserveOrder: true, trimValues: false})
  type Node = {[name: string]: Node[] | string}
  const textOf = (nodes: Node[]): string =>
    nodes.map(node => (typeof node['#text'] === 'string' ? node['#text'] : String(node['#text'] ?? ''))).join('')
  const find = (nodes: Node[]): string[] =>
    nodes.flatMap(node =>
      Object.entries(node).flatMap(([name, inside]) => {
        if (!Array.isArray(inside)) return []
        return name === 'title' ? [textOf(inside)] : find(inside)
      }),
    )
  return find(parser.parse(xml)).slice(1)
}

async function load() {
  const url = School.get('buildings url')
  if (!url) return
  const response = await fetch(url)
  if (response.status === 200) lines = await titlesIn(await response.text())
}

// Read once, when this module loads; the screen shows what has come by the time it opens.
load().catch(() => {})

export const buildingLines = () => lines
