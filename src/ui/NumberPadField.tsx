import {StyleSheet, View} from 'react-native'
import {Rex} from '#/services/Rex'
import {palette} from './palette'
import {Text} from './Text'
import {TextInput} from './TextInput'

type Props = {
  label: string
  placeholder: string
  value: string
  onChangeText: (text: string) => void
  onSubmit?: () => void
  /** Why the typed text is invalid. */
  error?: string | false
}

/** A field for a date or time that is typed in digits. */
export const NumberPadField = ({label, placeholder, value, onChangeText, onSubmit, error}: Props) => (
  <View style={styles.box}>
    <TextInput
      autoFocus
      accessibilityLabel={label}
      isInvalid={Boolean(error)}
      placeholder={placeholder}
      keyboardType="number-pad"
      selectionColor={Rex.getConfig()?.colors?.primary}
      style={[styles.field, error ? {borderColor: '#F03738'} : null]}
      value={value}
      onChangeText={onChangeText}
      onSubmitEditing={onSubmit}
    />
    {error ? (
      <Text role="alert" style={styles.error}>
        {error}
      </Text>
    ) : null}
  </View>
)

const styles = StyleSheet.create({
  box: {padding: 20},
  field: {borderWidth: 1, borderColor: '#E4E4E4', borderRadius: 6, padding: 14, fontSize: 18},
  error: {marginTop: 8, color: palette.red},
})
