/*
 * Draws a tile from the draft's icon and name, with sizes taken from the window and the kind of
 * device. The accent color is used for the border, icon and caption alike. The caption's font size
 * is worked out from the whole name, while the text drawn is in capitals and goes through
 * `truncate` with a limit of 30.
 */
import {StyleSheet, View} from 'react-native'
import {truncate} from '#/core/text'
import {Glob} from '#/services/Glob'
import {useAccentColor} from '#/ui/background'
import {Icon} from '#/ui/icons/Icon'
import {Text} from '#/ui/Text'

type Props = {icon?: string; iconURL?: string; text?: string}

/** A preview of the edited screen's tile on the home screen. It can't be tapped. */
export function TileStatic({icon, iconURL, text = ''}: Props) {
  const color = useAccentColor()
  return (
    <View>
      <View style={[styles.tile, {borderColor: color}]}>
        <View style={styles.icon}>
          <Icon icon={icon} iconURL={iconURL} size={64} color={color} />
        </View>
      </View>
      <View style={styles.caption}>
        <Text style={[styles.text, {color, fontSize: textSize(text)}]}>{truncate(text.toUpperCase(), 30)}</Text>
      </View>
    </View>
  )
}

/**
 * Read once when the module loads, because the style sheet below is built from these values at
 * that time.
 */
const {width, height} = Glob.get('dimensions')
const isTablet = Glob.deviceHasTabletDimensions()
const isTallPhone = Glob.deviceHasiPhoneXDimensions()
const tileWidth = (isTablet ? 0.2424 : 0.303) * width

/** Font size of the name. It is smaller for long names, and smallest for those of a single word, which can't wrap. */
function textSize(title: string) {
  // At a width of 400, the full size is 15.6. A name of 8 letters or fewer keeps it,
  // "Announcements" (13 letters) gets 15.6 - 6.5 = 9.1, and "Lunch Menu Today" (16 with spaces)
  // gets 15.6 - 3.2 = 12.4.
  const full = 0.039 * width
  const size = title.length > 8 ? Math.max(8, full - (title.includes(' ') ? 0.2 : 0.5) * title.length) : full
  // The minimum of 8 applies before these factors, so a long name on a tablet can end up at 4.8.
  return size * (isTablet ? 0.6 : 1) * (isTallPhone ? 0.85 : 1)
}

const styles = StyleSheet.create({
  tile: {
    width: tileWidth,
    height: (isTallPhone ? 0.1336 : 0.167) * height,
    alignItems: 'center',
    justifyContent: 'center',
    paddingBottom: 0.03 * height,
    margin: 0.04 * width,
    marginTop: 0.017 * width,
    borderRadius: 0.178 * width,
    borderWidth: 0.003 * height,
  },
  icon: {
    top: 0.015 * height,
    width: 0.112 * height,
    height: 0.112 * height,
    alignItems: 'center',
    justifyContent: 'center',
  },
  caption: {
    width: 1.15 * tileWidth,
    alignSelf: 'center',
    alignItems: 'center',
    marginTop: -0.012 * height,
    marginBottom: 0.012 * height,
  },
  text: {fontWeight: '500', textAlign: 'center'},
})
