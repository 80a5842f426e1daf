import {ActivityIndicator, type DimensionValue, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'
import {Glob} from '#/services/Glob'
import {Icon} from './icons/Icon'
import {TextInput} from './TextInput'

type Props = {
  placeholder?: string
  /** What stands there at first. */
  initialText?: string
  onChangeText?: (text: string) => void
  isSearching?: boolean
  customWidth?: DimensionValue
  customStyle?: StyleProp<ViewStyle>
}

const faintWhite = 'rgba(255, 255, 255, 0.7)'

/** Stands on coloured grounds. It keeps its own text. */
export const SearchBar = ({placeholder, initialText, onChangeText, isSearching, customWidth, customStyle}: Props) => (
  <View style={[styles.bar, customWidth !== undefined && {width: customWidth}, customStyle]}>
    <TextInput
      style={styles.input}
      placeholder={placeholder}
      placeholderTextColor={faintWhite}
      selectionColor="white"
      returnKeyType="done"
      accessibilityLabel={placeholder}
      defaultValue={initialText}
      onChangeText={onChangeText}
    />
    <View style={styles.mark}>
      {isSearching ? (
        <ActivityIndicator color="white" accessibilityLabel="Searching" />
      ) : (
        <Icon set="FontAwesome5" name="search" size={20} color={faintWhite} />
      )}
    </View>
  </View>
)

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
    backgroundColor: 'rgba(0, 0, 0, 0.2)',
  },
  input: {
    flex: 5,
    minWidth: 0,
    height: '100%',
    paddingLeft: 20,
    paddingRight: 10,
    fontSize: 20,
    color: 'white',
  },
  mark: {flex: 1, alignItems: 'flex-end', marginRight: 10},
})
