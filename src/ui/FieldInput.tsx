import {useState} from 'react'
import {Platform, type StyleProp, StyleSheet, type TextStyle, View} from 'react-native'
import {iconIDs} from '#/core/icons'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Icon} from './icons/Icon'
import {palette} from './palette'
import {TextInput, type TextInputProps} from './TextInput'
import {Touchable} from './Touchable'

type Keyboard = 'default' | 'number-pad' | 'decimal-pad' | 'numeric' | 'email-address' | 'phone-pad' | 'url'

export type FieldInputProps = Pick<
  TextInputProps,
  | 'placeholder'
  | 'multiline'
  | 'maxLength'
  | 'autoCapitalize'
  | 'autoComplete'
  | 'autoFocus'
  | 'onBlur'
  | 'onSubmitEditing'
  | 'returnKeyType'
> & {
  /** Controlled: the caller stores the text. */
  value: string | null | undefined
  onChangeText?: (text: string) => void
  /** Accessible name of the field. */
  accessibilityLabel?: string
  keyboardType?: Keyboard | 'password'
  /** Hides the text until the eye icon is tapped. */
  secure?: boolean
  /** With `secure`: the field is for a new password, so the device must not fill in a stored one. */
  isNewPassword?: boolean
  /** For passcodes and source code: uses a monospaced font. */
  isCode?: boolean
  icon?: string
  /** Only underlined, without a border. */
  openStyle?: boolean
  isInvalid?: boolean
  isWarning?: boolean
  isValid?: boolean
  editable?: boolean
  minHeight?: number
  flexibleWidth?: boolean
  textInputStyle?: StyleProp<TextStyle>
  inputRef?: TextInputProps['ref']
}

const {width, height} = Glob.get('dimensions')
const autoCompletes: {[Key in NonNullable<FieldInputProps['keyboardType']>]?: TextInputProps['autoComplete']} = {
  // People sign in with their e-mail address, so password managers store it as their user name.
  'email-address': 'username',
  'phone-pad': 'tel',
}
const withoutCapitals: FieldInputProps['keyboardType'][] = ['password', 'email-address', 'url']

/** The input of a field, with its icon and the button that shows hidden text. */
export function FieldInput({
  value,
  onChangeText,
  keyboardType = 'default',
  secure,
  autoCapitalize = secure ? 'none' : 'sentences',
  autoComplete = autoCompletes[keyboardType] ?? 'off',
  isNewPassword,
  isCode,
  icon,
  openStyle,
  isInvalid,
  isWarning,
  isValid,
  editable = true,
  minHeight,
  flexibleWidth,
  textInputStyle,
  inputRef,
  ...field
}: FieldInputProps) {
  const [isHidden, setIsHidden] = useState(true)
  const borderColor = isInvalid ? '#F03738' : isWarning ? '#ebcd34' : isValid ? palette.green : '#E4E4E4'
  const isUnderlined = Boolean(icon || openStyle)

  return (
    <View
      style={[
        styles.row,
        isUnderlined && {borderBottomWidth: 1, borderBottomColor: borderColor},
        !editable && styles.disabled,
      ]}
    >
      {icon ? (
        <View style={styles.icon}>
          <Icon icon={icon} size={24} color="#868686" />
        </View>
      ) : null}
      <TextInput
        {...field}
        ref={inputRef}
        value={value ?? ''}
        onChangeText={onChangeText}
        isInvalid={isInvalid}
        selectionColor={Rex.getConfig()?.colors?.primary}
        keyboardType={keyboardType === 'password' ? 'default' : keyboardType}
        autoCapitalize={withoutCapitals.includes(keyboardType) ? 'none' : autoCapitalize}
        autoComplete={secure && isHidden ? (isNewPassword ? 'new-password' : 'current-password') : autoComplete}
        secureTextEntry={secure && isHidden}
        editable={editable}
        style={[
          styles.field,
          {borderColor, minHeight, verticalAlign: field.multiline ? 'top' : undefined},
          flexibleWidth && styles.wide,
          isUnderlined && styles.underlined,
          isCode && styles.code,
          secure && (isUnderlined ? styles.wide : styles.besideToggle),
          textInputStyle,
        ]}
      />
      {secure ? (
        <Touchable
          hitSlop={{top: 7, right: 5, bottom: 7, left: 5}}
          style={styles.toggle}
          accessibilityLabel={isHidden ? 'Show text' : 'Hide text'}
          onPress={() => setIsHidden(!isHidden)}
        >
          <Icon icon={isHidden ? iconIDs['eye-off'] : iconIDs.eye} size={20} color="black" />
        </Touchable>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row'},
  // Faint but still legible.
  disabled: {opacity: 0.6},
  // As wide as the widest icon, so that the texts of a form are aligned.
  icon: {minWidth: 37, alignSelf: 'flex-end', alignItems: 'center', paddingLeft: 7, paddingBottom: 7},
  field: {
    width: 0.82 * width,
    maxHeight: 0.5 * height,
    marginTop: 8,
    padding: 7,
    paddingLeft: 8,
    borderWidth: 1,
    borderRadius: 6,
    backgroundColor: 'white',
    fontSize: 16,
  },
  wide: {width: '100%', flexShrink: 1},
  underlined: {borderWidth: 0},
  code: {backgroundColor: '#fafafa', fontFamily: Platform.select({ios: 'Menlo', default: 'monospace'})},
  besideToggle: {width: '80%'},
  toggle: {alignSelf: 'flex-end', paddingHorizontal: 7, paddingBottom: 7},
})
