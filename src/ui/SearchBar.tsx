import {ActivityIndicator, type DimensionValue, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {Glob} from '#/services/Glob'
import {useTextColor} from './background'
import {Icon} from './icons/Icon'
import {palette} from './palette'
import {blackOrWhiteOn} from './readable'
import {TextInput} from './TextInput'

type Props = {
  placeholder?: string
  initialText?: string
  onChangeText?: (text: string) => void
  onFocus?: () => void
  isSearching?: boolean
  customWidth?: DimensionValue
  customStyle?: StyleProp<ViewStyle>
}

const looks = {
  white: {color: 'white', faint: 'rgba(255, 255, 255, 0.7)', backgroundColor: 'rgba(0, 0, 0, 0.2)'},
  black: {color: palette.textPrimary, faint: palette.textMuted, backgroundColor: 'rgba(0, 0, 0, 0.05)'},
}

/** An uncontrolled search field. Its text is black or white, whichever is legible on the background. */
export function SearchBar({placeholder, initialText, onChangeText, onFocus, isSearching, ...layout}: Props) {
  const {customWidth, customStyle} = layout
  const textColor = useTextColor()
  const customBackground = StyleSheet.flatten(customStyle)?.backgroundColor
  const {color, faint, backgroundColor} = looks[customBackground ? blackOrWhiteOn(customBackground) : textColor]
  return (
    <View style={[styles.bar, {backgroundColor}, customWidth !== undefined && {width: customWidth}, customStyle]}>
      <TextInput
        style={[styles.input, {color}]}
        placeholder={placeholder}
        placeholderTextColor={faint}
        selectionColor={color}
        returnKeyType="done"
        accessibilityLabel={placeholder || 'Search'}
        defaultValue={initialText}
        onChangeText={onChangeText}
        onFocus={onFocus}
      />
      <View style={styles.mark}>
        {isSearching ? (
          <ActivityIndicator color={color} accessibilityLabel="Searching" />
        ) : (
          <Icon set="FontAwesome5" name="search" size={20} color={faint} />
        )}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  bar: {
    width: 0.83 * Glob.get('dimensions').fullWidth,
    maxWidth: 400,
    height: 40,
    marginTop: 12,
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    borderRadius: 7,
  },
  input: {flex: 5, minWidth: 0, height: '100%', paddingLeft: 20, paddingRight: 10, fontSize: 20},
  mark: {flex: 1, alignItems: 'flex-end', marginRight: 10},
})
