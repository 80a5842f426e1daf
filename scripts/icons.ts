import {copyFileSync, globSync, mkdirSync, readFileSync, rmSync, writeFileSync} from 'node:fs'
import subsetFont from 'subset-font'
import {compress} from 'wawoff2'
import {featuredGlyphs, readableIDGlyphs, uuidGlyphs} from '../src/core/icons.ts'
import {iconFonts} from '../src/ui/icons/iconFonts.ts'

/**
 * Generates files from the package with the icon fonts:
 * - the complete fonts, in the format for browsers
 * - the list of all glyphs, by name
 * - subsets of these fonts with only the glyphs that the source code names. They are a part of the program, so that browsers can
 *   show these icons from the first frame.
 *
 * Run it when the package has changed, or when a screen uses a new glyph.
 */

/** The character code of each glyph, by name. */
type Codes = Record<string, number>
type Family = {family: string; file: string; codes: Codes}

const source = 'node_modules/@expo/vector-icons/build/vendor/react-native-vector-icons'
const read = <List>(name: string): List => JSON.parse(readFileSync(`${source}/glyphmaps/${name}.json`, 'utf8'))

/** Some icon sets consist of three fonts. A glyph that is in several of them uses the regular one. */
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

/**
 * Finds the glyphs that the source code names. The result contains:
 * - the glyphs that `src/core/icons.ts` lists
 * - all quoted words in source files that mention an icon set. Some of these words aren't glyphs, which does no harm
 */
function findGlyphsInCode() {
  const listedGlyphs = [...readableIDGlyphs, ...featuredGlyphs, ...uuidGlyphs]
  const found = new Set(listedGlyphs.map(([, set, name]) => `${set} ${name}`))
  for (const file of globSync('src/**/*.{ts,tsx}', {exclude: ['src/{ui/icons/**,core/icons.ts}', '**/*.test.*']})) {
    const words = Array.from(readFileSync(file, 'utf8').matchAll(/['"]([\w-]+)['"]/g), ([, word]) => String(word))
    for (const set of iconFonts.filter(font => words.includes(font))) {
      for (const word of words) found.add(`${set} ${word}`)
    }
  }
  return found
}

const glyphsInCode = findGlyphsInCode()
const fontSubsetGlyphs: Record<string, Record<string, string>> = {}
const fontSubsets: Record<string, string> = {}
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

  const usedGlyphs = glyphs.filter(([name]) => glyphsInCode.has(`${family.split('-')[0]} ${name}`))
  if (usedGlyphs.length === 0) continue
  fontSubsetGlyphs[family] = Object.fromEntries(usedGlyphs)
  const subset = await subsetFont(font, charactersOf(usedGlyphs), {targetFormat: 'woff2'})
  fontSubsets[family] = subset.toString('base64')
}

writeFileSync('src/ui/icons/fontSubsetGlyphs.json', JSON.stringify(fontSubsetGlyphs))
writeFileSync('src/ui/icons/allGlyphs.json', JSON.stringify(allGlyphs))
writeFileSync('src/device/iconFontSubsets.json', JSON.stringify(fontSubsets))
