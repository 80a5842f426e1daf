import {copyFileSync, globSync, mkdirSync, readFileSync, rmSync, writeFileSync} from 'node:fs'
import subsetFont from 'subset-font'
import {compress} from 'wawoff2'
import {numberedGlyphs, openingGlyphs, readableGlyphs} from '../src/core/icons.ts'
import {iconFonts} from '../src/ui/icons/iconFonts.ts'

/**
 * Generates the icon fonts and glyph lists from the published fonts: all glyphs by name, small fonts that browsers have
 * from the first frame, and the complete fonts in the format for browsers. Run it when the fonts' package has changed,
 * or when screens use new glyphs that the first frame should show.
 */

type Codes = Record<string, number>
type Family = {family: string; file: string; codes: Codes}

const source = 'node_modules/@expo/vector-icons/build/vendor/react-native-vector-icons'
const read = <List>(name: string): List => JSON.parse(readFileSync(`${source}/glyphmaps/${name}.json`, 'utf8'))

/** Sets that are split into three fonts. A glyph uses the regular font if that contains it. */
function threeFamilies(set: string): Family[] {
  const codes = read<Codes>(`${set}Free`)
  const styles = read<Record<string, string[]>>(`${set}Free_meta`)
  const codesIn = (style: string) => new Set(styles[style]?.map(name => codes[name]))
  const regular = codesIn('regular')
  const brands = codesIn('brands')
  const styleOf = (code: number) => (regular.has(code) ? 'Regular' : brands.has(code) ? 'Brands' : 'Solid')

  return ['Regular', 'Solid', 'Brands'].map(style => ({
    family: `${set}-${style}`,
    file: `${set}_${style}`,
    codes: Object.fromEntries(Object.entries(codes).filter(([, code]) => styleOf(code) === style)),
  }))
}

const families = iconFonts.flatMap(set =>
  /[56]$/.test(set) ? threeFamilies(set) : [{family: set, file: set, codes: read<Codes>(set)}],
)

/** Glyphs that the app itself uses: those with an id of their own, and all words in source files that name a font. */
function findOwnGlyphs() {
  const own = new Set([...readableGlyphs, ...openingGlyphs, ...numberedGlyphs].map(([, set, name]) => `${set} ${name}`))
  for (const file of globSync('src/**/*.{ts,tsx}', {exclude: ['src/{ui/icons/**,core/icons.ts}', '**/*.test.*']})) {
    const words = Array.from(readFileSync(file, 'utf8').matchAll(/['"]([\w-]+)['"]/g), ([, word]) => String(word))
    for (const set of iconFonts.filter(font => words.includes(font))) {
      for (const word of words) own.add(`${set} ${word}`)
    }
  }
  return own
}

const own = findOwnGlyphs()
const firstGlyphs: Record<string, Record<string, string>> = {}
const firstFonts: Record<string, string> = {}
const allGlyphs: {family: string; names: string; characters: string}[] = []

const folder = 'src/device/iconFonts'
rmSync(folder, {recursive: true, force: true})
mkdirSync(folder)
copyFileSync(`${source}/LICENSE`, `${folder}/LICENSE`)

for (const {family, file, codes} of families) {
  const font = readFileSync(`${source}/Fonts/${file}.ttf`)
  writeFileSync(`${folder}/${family}.woff2`, await compress(font))

  const glyphs = Object.entries(codes).map(([name, code]) => [name, String.fromCodePoint(code)] as const)
  const charactersOf = (some: typeof glyphs) => some.map(([, character]) => character).join('')
  allGlyphs.push({family, names: glyphs.map(([name]) => name).join(' '), characters: charactersOf(glyphs)})

  const first = glyphs.filter(([name]) => own.has(`${family.split('-')[0]} ${name}`))
  if (first.length === 0) continue
  firstGlyphs[family] = Object.fromEntries(first)
  const small = await subsetFont(font, charactersOf(first), {targetFormat: 'woff2'})
  firstFonts[family] = small.toString('base64')
}

writeFileSync('src/ui/icons/firstGlyphs.json', JSON.stringify(firstGlyphs))
writeFileSync('src/ui/icons/allGlyphs.json', JSON.stringify(allGlyphs))
writeFileSync('src/device/firstIconFonts.json', JSON.stringify(firstFonts))
