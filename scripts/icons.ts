import {globSync, mkdirSync, readFileSync, rmSync, writeFileSync} from 'node:fs'
import {createRequire} from 'node:module'
import subsetFont from 'subset-font'
import {compress} from 'wawoff2'
import {numberedGlyphs, openingGlyphs, readableGlyphs} from '../src/ui/icons/namedGlyphs.ts'

/**
 * Makes what the icons need from their published fonts: all glyphs by name, the small fonts that the browser has from
 * the first frame, and the whole ones in its own compressed form. To be run when the fonts' package or the icons that
 * screens draw have changed.
 */

type Codes = Record<string, number>
type Family = {family: string; file: string; codes: Codes}

const published = 'node_modules/@expo/vector-icons/build/vendor/react-native-vector-icons'
const list = <Content>(name: string): Content =>
  createRequire(import.meta.url)(`../${published}/glyphmaps/${name}.json`)

const oneFile = (set: string): Family[] => [{family: set, file: set, codes: list(set)}]

/** Such a font comes in three files; a glyph is drawn in its regular form where it has one. */
function threeFiles(set: string): Family[] {
  const codes = list<Codes>(`${set}Free`)
  const styles = list<Record<string, string[]>>(`${set}Free_meta`)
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

const families = [
  ...['AntDesign', 'Entypo', 'EvilIcons', 'Feather', 'FontAwesome'].flatMap(oneFile),
  ...['FontAwesome5', 'FontAwesome6'].flatMap(threeFiles),
  ...['Fontisto', 'Foundation', 'Ionicons', 'MaterialCommunityIcons', 'MaterialIcons', 'Octicons'].flatMap(oneFile),
  ...['SimpleLineIcons', 'Zocial'].flatMap(oneFile),
]
const setOf = (family: string) => family.split('-')[0]

/** The glyphs that the program draws itself: those with an id of their own, and the words that follow a font's name. */
const drawn = new Set([...readableGlyphs, ...openingGlyphs, ...numberedGlyphs].map(([, set, name]) => `${set} ${name}`))
const afterFontName = new RegExp(
  `['"](${[...new Set(families.map(({family}) => setOf(family)))].join('|')})['"](.{0,100})`,
  'gs',
)
for (const file of globSync('src/**/*.{ts,tsx}', {exclude: ['src/ui/icons/**', '**/*.test.*']})) {
  for (const [, set, rest = ''] of readFileSync(file, 'utf8').matchAll(afterFontName)) {
    for (const [, word] of rest.matchAll(/['"]([\w-]+)['"]/g)) drawn.add(`${set} ${word}`)
  }
}

const firstGlyphs: Record<string, Record<string, string>> = {}
const firstFonts: Record<string, string> = {}
const allGlyphs: {family: string; names: string; characters: string}[] = []

rmSync('src/device/iconFonts', {recursive: true, force: true})
mkdirSync('src/device/iconFonts', {recursive: true})
for (const {family, file, codes} of families) {
  const font = readFileSync(`${published}/Fonts/${file}.ttf`)
  const glyphs = Object.entries(codes).map(([name, code]) => [name, String.fromCodePoint(code)] as const)
  const first = glyphs.filter(([name]) => drawn.has(`${setOf(family)} ${name}`))

  allGlyphs.push({
    family,
    names: glyphs.map(([name]) => name).join(' '),
    characters: glyphs.map(([, character]) => character).join(''),
  })
  writeFileSync(`src/device/iconFonts/${family}.woff2`, await compress(font))
  if (first.length === 0) continue

  const characters = first.map(([, character]) => character).join('')
  firstGlyphs[family] = Object.fromEntries(first)
  firstFonts[family] = (await subsetFont(font, characters, {targetFormat: 'woff2'})).toString('base64')
}

writeFileSync('src/ui/icons/firstGlyphs.json', JSON.stringify(firstGlyphs))
writeFileSync('src/ui/icons/allGlyphs.json', JSON.stringify(allGlyphs))
writeFileSync('src/device/firstIconFonts.json', JSON.stringify(firstFonts))
