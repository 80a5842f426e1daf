import {School} from '#/services/School'

/** Texts that say which buildings of the campus are open now. */
let lines: string[] = []

/** The titles of the entries of an XML feed, without the title of the feed itself. */
export async function titlesIn(xml: string) {
  const {Parser} = await import('htmlparser2')
  const titles: string[] = []
  let isTitle = false
  const parser = new Parser(
    {
      onopentag(name) {
        isTitle = name === 'title'
        if (isTitle) titles.push('')
      },
      ontext(text) {
        if (isTitle) titles.push(titles.pop() + text)
      },
      onclosetag() {
        isTitle = false
      },
    },
    {xmlMode: true},
  )
  parser.end(xml)
  return titles.slice(1)
}

async function load() {
  const url = School.get('buildings url')
  if (!url) return
  const response = await fetch(url)
  if (response.status === 200) lines = await titlesIn(await response.text())
}

// The feed is loaded only when this module is imported. Builds that have such a feed import the module at start-up, so
// the texts have usually arrived when the screen "Buildings" opens.
load().catch(() => {})

export const buildingLines = () => lines
