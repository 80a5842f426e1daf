import {School} from '#/services/School'

let lines: string[] = []

/** The titles of an XML feed, but for its own. */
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

// Once in a run: a screen shows what was there when it opened.
load().catch(() => {})

export const buildingLines = () => lines
