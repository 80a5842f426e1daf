import {StyleSheet, View} from 'react-native'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {useTextColor} from '#/ui/background'
import {FitText} from '#/ui/FitText'
import {Icon} from '#/ui/icons/Icon'
import {visibleColorOn} from '#/ui/readable'
import {shadow} from '#/ui/Style'
import {Touchable} from '#/ui/Touchable'

type Props = {
  /** The account type's key. If title or icon is missing, the built-in type with this key provides both. */
  type: string
  title?: string
  icon?: string
  iconURL?: string
  onPress?: () => void
  /** Only set if the button is one of several choices. */
  selected?: boolean
  /** Outlines the selected button instead of dimming the others. */
  outlineSelection?: boolean
  backgroundColor?: string
  iconColor?: string
  /** Colour of the name below the button. By default one that is readable on the screen. */
  textColor?: string
}

/** An account type as a round button with its name below. */
export function AccountTypeButton({
  type,
  title,
  icon,
  iconURL,
  onPress,
  selected,
  outlineSelection = false,
  backgroundColor = Rex.getConfig()?.colors?.portal,
  iconColor = Rex.getConfig()?.colors?.background,
  textColor,
}: Props) {
  const contrastColor = useTextColor()
  const color = visibleColorOn(backgroundColor, iconColor)
  const builtIn = Glob.getAccountType(type)
  const hasTitleAndIcon = title && (icon || iconURL)
  const label = hasTitleAndIcon ? title : builtIn.buttonText
  // In browsers, screen readers ignore `selected` on buttons. They announce `aria-pressed` instead.
  const pressed: object = {'aria-pressed': selected}

  return (
    <Touchable activeOpacity={0.7} accessibilityState={{selected}} {...pressed} style={styles.column} onPress={onPress}>
      <View
        style={[
          styles.tile,
          {backgroundColor},
          selected || outlineSelection ? styles.raised : styles.dimmed,
          selected && outlineSelection && {borderWidth: 3, borderColor: color},
        ]}
      >
        <Icon icon={hasTitleAndIcon ? icon : builtIn.iconName} iconURL={iconURL} size={glyphSize} color={color} />
      </View>
      {/* With one line per word, the label shrinks instead of breaking a word. */}
      <FitText
        numberOfLines={label.split(/[\s/-]+/).length}
        minimumFontScale={0.5}
        style={[styles.label, {color: textColor ?? contrastColor}]}
      >
        {label}
      </FitText>
    </Touchable>
  )
}

const {width} = Glob.get('dimensions')
const columnWidth = Glob.get('widthOfUserTypeButton')
const side = columnWidth - 35
const glyphSize = (Glob.deviceHasTabletDimensions() ? 0.04 : 0.071) * width

const styles = StyleSheet.create({
  column: {width: columnWidth, padding: 3, alignItems: 'center'},
  tile: {
    width: side,
    height: side,
    marginHorizontal: 0.027 * width,
    marginBottom: 3,
    borderRadius: 0.179 * width,
    alignItems: 'center',
    justifyContent: 'center',
  },
  raised: shadow(0.3, 7),
  dimmed: {opacity: 0.3},
  label: {alignSelf: 'stretch', textAlign: 'center', fontWeight: 'normal'},
})
