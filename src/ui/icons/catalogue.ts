import {glyphId} from './glyphId'
import {iconFonts} from './iconFonts'
import {type NamedGlyph, numberedGlyphs, openingGlyphs, readableGlyphs} from './namedGlyphs'
import {type PictureIcon, pictureIcons} from './pictureIcons'
import {glyphsOf} from './publishedGlyphs'

type GlyphIcon = {uuid: string; iconSet: string; iconName: string; hiddenInPicker?: true}

const glyphIcon = ([uuid, iconSet, iconName]: NamedGlyph): GlyphIcon => ({uuid, iconSet, iconName})

const numbered = new Map<string, NamedGlyph[]>()
for (const glyph of numberedGlyphs) {
  const key = `${glyph[1]} ${glyph[2]}`
  numbered.set(key, [...(numbered.get(key) ?? []), glyph])
}

/** A font's own list. A glyph whose id the program names has that one, the others one made of their name. */
const run = (set: string) =>
  Array.from(glyphsOf(set).keys()).flatMap(
    (name): NamedGlyph[] => numbered.get(`${set} ${name}`) ?? [[glyphId(set, name), set, name]],
  )

/** Every icon, in the chooser's order. It brings all published lists along: only the chooser takes it. */
export const iconCatalogue: readonly (GlyphIcon | PictureIcon)[] = [
  ...readableGlyphs.map(glyphIcon),
  ...pictureIcons,
  ...openingGlyphs.map(glyphIcon),
  ...iconFonts.flatMap(run).map(glyphIcon),
]
