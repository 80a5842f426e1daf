import {type NamedGlyph, numberedGlyphs, openingGlyphs, readableGlyphs} from '#/core/icons'
import {glyphId} from './glyphId'
import {iconFonts} from './iconFonts'
import {type PictureIcon, pictureIcons} from './pictureIcons'
import {glyphsOf} from './publishedGlyphs'

type GlyphIcon = {uuid: string; iconSet: string; iconName: string; hiddenInPicker?: true}

const glyphIcon = ([uuid, iconSet, iconName]: NamedGlyph): GlyphIcon => ({uuid, iconSet, iconName})

const numbered = new Map<string, GlyphIcon[]>()
for (const glyph of numberedGlyphs.map(glyphIcon)) {
  const key = `${glyph.iconSet} ${glyph.iconName}`
  numbered.set(key, [...(numbered.get(key) ?? []), glyph])
}

/** A glyph whose id is made of its name, only when it is needed: all of them at once would keep phones waiting. */
const publishedIcon = (iconSet: string, iconName: string): GlyphIcon => ({
  get uuid() {
    return glyphId(iconSet, iconName)
  },
  iconSet,
  iconName,
})

/** A font's own list. */
const run = (set: string) =>
  Array.from(glyphsOf(set).keys()).flatMap(name => numbered.get(`${set} ${name}`) ?? publishedIcon(set, name))

/** Every icon, in the chooser's order. It brings all published lists along: only the chooser takes it. */
export const iconCatalogue: readonly (GlyphIcon | PictureIcon)[] = [
  ...readableGlyphs.map(glyphIcon),
  ...pictureIcons,
  ...openingGlyphs.map(glyphIcon),
  ...iconFonts.flatMap(run),
]
