/*
 * Draws a disc with the initials of a name. The radius and the font size follow from the size, and
 * the text color from the background.
 */
import {StyleSheet, View} from 'react-native'
import {appColorOnWhite} from '#/ui/appColors'
import {blackOrWhiteOn} from '#/ui/readable'
import {Text} from '#/ui/Text'

function initialsOf(name: string) {
  const parts = name.split(' ')
  // Only the first and last words count: "Ana Maria Diaz" gives "AD", and "Ana" gives "A".
  const ends = parts.length > 1 ? [parts[0], parts.at(-1)] : parts
  // Array.from splits by code points, so an emoji at the start isn't cut in half. An empty part
  // adds nothing.
  return ends.map(part => Array.from(part ?? '')[0] ?? '').join('')
}

export function Avatar({name, size = 40}: {name: string; size?: number}) {
  const backgroundColor = appColorOnWhite()
  return (
    <View style={[styles.disc, {width: size, height: size, borderRadius: size / 2, backgroundColor}]}>
      <Text style={[styles.initials, {fontSize: 0.4 * size, color: blackOrWhiteOn(backgroundColor)}]}>
        {initialsOf(name)}
      </Text>
    </View>
  )
}

const styles = StyleSheet.create({
  disc: {alignItems: 'center', justifyContent: 'center'},
  initials: {fontWeight: 'bold'},
})
