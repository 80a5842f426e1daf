/*
 * Draws a square picture of a product, with an icon on the accent color as the fallback.
 */
import {Image, StyleSheet, View} from 'react-native'
import {getTranslucentColor} from '#/core/colors'
import {Icon} from '#/ui/icons/Icon'
import {asTextOnTint, blackOrWhiteOn} from '#/ui/readable'
import {composerAccent} from './accent'

type Props = {
  image?: string | null
  isRecurring: boolean
  /** Small and pale, as on an invoice. */
  isSmall?: boolean
}

/** A product's image, or an icon if it has none. */
export function ProductPicture({image, isRecurring, isSmall}: Props) {
  const accent = composerAccent()
  // The icon takes half of the side: 18 in a small picture, 25 in a large one.
  const side = isSmall ? 36 : 50
  const size = {width: side, height: side}
  // An empty address also falls through to the icon. The empty alt text marks the image as
  // decoration.
  if (image) return <Image source={{uri: image}} alt="" style={[styles.picture, size]} />
  return (
    <View style={[styles.picture, size, {backgroundColor: isSmall ? getTranslucentColor(accent, 0.25) : accent}]}>
      <Icon
        set="MaterialIcons"
        name={isRecurring ? 'sync' : isSmall ? 'inventory-2' : 'shopping-bag'}
        size={side / 2}
        color={isSmall ? asTextOnTint(accent) : blackOrWhiteOn(accent)}
      />
    </View>
  )
}

const styles = StyleSheet.create({picture: {borderRadius: 8, alignItems: 'center', justifyContent: 'center'}})
