import {StyleSheet, View} from 'react-native'
import {Icon} from '#/ui/icons/Icon'
import {palette} from '#/ui/palette'
import {TextInput} from '#/ui/TextInput'
import {Touchable} from '#/ui/Touchable'

type Props = {placeholder: string; text: string; onChange: (text: string) => void; onFocus: () => void}

/** A search field with a button to clear it. */
export const SearchField = ({placeholder, text, onChange, onFocus}: Props) => (
  <View style={styles.band}>
    <View style={styles.box}>
      <Icon set="MaterialIcons" name="search" size={22} color={palette.cardTextMuted} />
      <TextInput
        style={styles.input}
        placeholder={placeholder}
        placeholderTextColor={palette.cardTextMuted}
        accessibilityLabel={placeholder}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="done"
        value={text}
        onChangeText={onChange}
        onFocus={onFocus}
      />
      {text ? (
        <Touchable accessibilityLabel="Clear" hitSlop={12} onPress={() => onChange('')}>
          <Icon set="MaterialIcons" name="cancel" size={20} color={palette.cardTextMuted} />
        </Touchable>
      ) : null}
    </View>
  </View>
)

const styles = StyleSheet.create({
  // Opaque, since the rows of the list scroll behind it.
  band: {paddingHorizontal: 16, paddingVertical: 10, backgroundColor: 'white'},
  box: {
    height: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 12,
    borderRadius: 10,
    backgroundColor: '#F1F4F8',
  },
  input: {flex: 1, minWidth: 0, height: '100%', fontSize: 16, color: palette.cardTitle},
})
