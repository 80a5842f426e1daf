import {globSync, readFileSync} from 'node:fs'
import {render, waitFor} from '@testing-library/react-native'
import type {ComponentProps} from 'react'
import {StyleSheet} from 'react-native'
import {featuredGlyphs, readableIDGlyphs, uuidGlyphs} from '#/core/icons'
import {glyphsOf} from './allGlyphs'
import {iconCatalogue} from './catalogue'
import {glyphId} from './glyphId'
import {findLoadedGlyph} from './glyphs'
import {Icon} from './Icon'
import {iconFonts} from './iconFonts'

/** What an icon renders once it has loaded. */
async function renderIcon(props: ComponentProps<typeof Icon>) {
  const {toJSON} = await render(<Icon {...props} />)
  return await waitFor(() => {
    const icon = toJSON()
    if (!icon) return null
    const {source, tintColor, style} = icon.props
    const {width, fontSize, color, fontFamily} = StyleSheet.flatten(style)
    if (source) return {source, tintColor, width}
    expect(icon.children).toHaveLength(1)
    return {glyph: icon.children?.[0], font: fontFamily, size: fontSize, color}
  })
}

const glyph = (set: string, name: string, size = 54, color = 'white') => ({
  glyph: glyphsOf(set).get(name)?.character,
  font: glyphsOf(set).get(name)?.family,
  size,
  color,
})

test.each<[string, ComponentProps<typeof Icon>, object | null]>([
  ['a notebook without any props', {}, glyph('SimpleLineIcons', 'notebook')],
  ['a notebook for a name without a font', {name: 'error-outline'}, glyph('SimpleLineIcons', 'notebook')],
  [
    'the icon rather than font and name',
    {icon: 'web', set: 'Feather', name: 'camera'},
    glyph('MaterialCommunityIcons', 'web'),
  ],
  ['font and name for an unknown icon', {icon: 'none', set: 'Feather', name: 'camera'}, glyph('Feather', 'camera')],
  ['nothing for an unknown font', {set: 'Wingdings', name: 'camera'}, null],
  [
    'a size given as a string',
    {icon: 'person', size: '30', color: 'red'},
    glyph('FontAwesome5', 'user-alt', 30, 'red'),
  ],
  ['any glyph of a font by its stored id', {icon: glyphId('Zocial', 'yelp')}, glyph('Zocial', 'yelp')],
  ['any glyph of a font by name', {set: 'FontAwesome6', name: 'github'}, glyph('FontAwesome6', 'github')],
  [
    'an uploaded picture rather than the icon',
    {icon: 'web', iconURL: 'https://x.org/a.png', size: 10},
    {source: {uri: 'https://x.org/a.png'}, width: 14},
  ],
  [
    'a tinted picture',
    {icon: 'fallowmere_sapa', color: 'red', size: 30},
    {source: expect.anything(), tintColor: 'red', width: 42},
  ],
  [
    'a picture with its own colours',
    {icon: 'wrenfield-logo-circle', color: 'red'},
    {source: expect.anything(), tintColor: undefined, width: 75.6},
  ],
])('renders %s', async (_, props, expected) => {
  const rendered = await renderIcon(props)
  if (expected) expect(rendered).toMatchObject(expected)
  else expect(rendered).toBeNull()
})

test('the lists of glyphs match the installed fonts', () => {
  const folder = '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps'
  // Font Awesome 5 and 6 are left out: each consists of three fonts, whose glyphs are mixed in one list.
  for (const set of iconFonts.filter(name => !/[56]/.test(name))) {
    const installed = Object.entries<number>(jest.requireActual(`${folder}/${set}.json`))
    // If this or the next test fails, run `npx node scripts/icons.ts`.
    expect(Array.from(glyphsOf(set), ([name, {character}]) => [name, character.codePointAt(0)])).toEqual(installed)
  }
})

test('icons that the program names by id are available from the first frame', () => {
  for (const [icon, set, name] of [...readableIDGlyphs, ...featuredGlyphs, ...uuidGlyphs]) {
    const fontGlyph = glyphsOf(set).get(name)
    expect(fontGlyph).toBeDefined()
    expect({icon, ...findLoadedGlyph({icon})}).toEqual({icon, ...fontGlyph, isInFontSubset: true})
  }
})

test('the catalogue contains every icon once, including all that the code uses by id', () => {
  const ids = new Set(iconCatalogue.map(({uuid}) => uuid))
  expect(ids.size).toBe(iconCatalogue.length)

  const usedIds = globSync('src/**/*.{ts,tsx}').flatMap(
    file => readFileSync(file, 'utf8').match(/[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}/g) ?? [],
  )
  expect(usedIds.filter(id => !ids.has(id))).toEqual([])
})

test('stored ids keep their meaning', () => {
  expect(glyphId('MaterialCommunityIcons', 'zodiac-virgo')).toBe('bfb9d7e7-ab7d-4000-8000-00000000000a')
})
