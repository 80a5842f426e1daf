import {featuredGlyphs, type NamedGlyph, readableIDGlyphs, uuidGlyphs} from '#/core/icons'
import {glyphsOf} from './allGlyphs'
import {glyphId} from './glyphId'
import {iconFonts} from './iconFonts'
import {type PictureIcon, pictureIcons} from './pictureIcons'

type GlyphIcon = {uuid: string; iconSet: string; iconName: string; hiddenInPicker?: true}

const glyphIcon = ([uuid, iconSet, iconName]: NamedGlyph): GlyphIcon => ({uuid, iconSet, iconName})

/** The icons of `uuidGlyphs`, by font and name. A glyph may have several ids. */
const uuidIcons = new Map<string, GlyphIcon[]>()
for (const glyph of uuidGlyphs.map(glyphIcon)) {
  const key = `${glyph.iconSet} ${glyph.iconName}`
  uuidIcons.set(key, [...(uuidIcons.get(key) ?? []), glyph])
}

/** A glyph whose id is computed from its name on demand: computing all ids at once would be slow on phones. */
const iconWithComputedID = (iconSet: string, iconName: string): GlyphIcon => ({
  get uuid() {
    return glyphId(iconSet, iconName)
  },
  iconSet,
  iconName,
})

/** All glyphs of a font, in its own order. */
const iconsOf = (set: string) =>
  Array.from(glyphsOf(set).keys()).flatMap(name => uuidIcons.get(`${set} ${name}`) ?? iconWithComputedID(set, name))

/**
 * All icons, in the icon picker's order. Only the picker imports this file, since the list of all glyphs takes long to
 * load.
 */
export const iconCatalogue: readonly (GlyphIcon | PictureIcon)[] = [
  ...readableIDGlyphs.map(glyphIcon),
  ...pictureIcons,
  ...featuredGlyphs.map(glyphIcon),
  ...iconFonts.flatMap(iconsOf),
]
