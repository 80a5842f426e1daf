import {useState} from 'react'
import {Platform, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle} from 'react-native'
import type {Navigation} from '#/core/routes'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {build} from '#build/build'
import {FieldHeading} from './FieldHeading'
import {FitText} from './FitText'
import {Icon} from './icons/Icon'
import {NewerText} from './NewerText'
import {onDemand} from './onDemand'
import {palette} from './palette'
import {hexOf, isWholeColor, readableOn} from './readable'
import {Style} from './Style'
import {TextInput, type TextInputProps} from './TextInput'
import {Touchable} from './Touchable'

type Keyboard = 'default' | 'number-pad' | 'decimal-pad' | 'numeric' | 'email-address' | 'phone-pad' | 'url'

type InputBoxProps = Pick<
  TextInputProps,
  | 'placeholder'
  | 'multiline'
  | 'maxLength'
  | 'autoCapitalize'
  | 'autoComplete'
  | 'onBlur'
  | 'onSubmitEditing'
  | 'returnKeyType'
> & {
  /** Held by the caller, who learns of every change. */
  value: string | null | undefined
  onChangeText?: (text: string) => void
  header?: string
  /** Its name for those who can't see it, where the header says something else. */
  accessibilityLabel?: string
  headerColorOverride?: string
  headerStyle?: StyleProp<TextStyle>
  showAsOptional?: boolean
  description?: string
  /** What somebody else has written here meanwhile, from `useSharedTexts`. */
  newer?: string
  keyboardType?: Keyboard | 'password'
  /** Hides the text until its eye is tapped. */
  secure?: boolean
  /** With `secure`: the password is still to become one, and none that is kept belongs here. */
  isNewPassword?: boolean
  isCode?: boolean
  icon?: string
  /** Underlined, without a box. */
  openStyle?: boolean
  isInvalid?: boolean
  isWarning?: boolean
  isValid?: boolean
  editable?: boolean
  minHeight?: number
  flexibleWidth?: boolean
  style?: StyleProp<ViewStyle>
  textInputStyle?: StyleProp<TextStyle>
  inputRef?: TextInputProps['ref']
  /** A button in the colour itself, which opens a picker. */
  colorPicker?: boolean
  /** With `browseForLinkOptions.show`, an address can be found by browsing. */
  navigation?: Navigation
  browseForLinkOptions?: {
    show?: boolean
    originalURL?: string
    onPickURL?: (url: string) => void
    disabled?: boolean
  }
}

const {width, height} = Glob.get('dimensions')
const autoCompletes: {[Key in NonNullable<InputBoxProps['keyboardType']>]?: TextInputProps['autoComplete']} = {
  'email-address': 'username',
  'phone-pad': 'tel',
}
const withoutCapitals: InputBoxProps['keyboardType'][] = ['password', 'email-address', 'url']

// The picker is large, and few people ever open it.
const CustomColorPicker = onDemand(() => import('./CustomColorPicker'), 'CustomColorPicker')

/** A text field with its heading. */
export function InputBox({
  value,
  onChangeText = () => {},
  header,
  headerColorOverride,
  headerStyle,
  showAsOptional,
  description,
  newer,
  placeholder,
  accessibilityLabel = header || placeholder,
  keyboardType = 'default',
  autoCapitalize = 'sentences',
  autoComplete = autoCompletes[keyboardType] ?? 'off',
  secure,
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
  style,
  textInputStyle,
  inputRef,
  colorPicker,
  navigation,
  browseForLinkOptions: browsing,
  ...field
}: InputBoxProps) {
  const [isHidden, setIsHidden] = useState(true)
  const [isPicking, setIsPicking] = useState(false)
  /** The caller keeps the last whole colour while the next one is typed. */
  const [typedColor, setTypedColor] = useState<string | null>(null)
  const takeColor = (text: string) => {
    setTypedColor(text)
    if (text === '' || isWholeColor(text)) onChangeText(text)
  }
  const pickColor = (hex: string) => {
    setTypedColor(null)
    onChangeText(hex)
  }
  const borderColor = isInvalid ? '#F03738' : isWarning ? '#ebcd34' : isValid ? palette.green : '#E4E4E4'
  const isUnderlined = Boolean(icon || openStyle)

  return (
    <View style={[{width: '100%', marginTop: header ? 20 : 3}, style]}>
      <FieldHeading
        text={header}
        isOptional={showAsOptional}
        description={description}
        style={[headerColorOverride ? {color: headerColorOverride} : null, headerStyle]}
      />
      <NewerText text={newer} />

      {colorPicker && !isPicking ? null : (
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
            value={typedColor ?? value ?? ''}
            onChangeText={colorPicker ? takeColor : onChangeText}
            accessibilityLabel={accessibilityLabel}
            isInvalid={isInvalid}
            placeholder={placeholder}
            placeholderTextColor="#C7C7CD"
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
              <Icon
                icon={isHidden ? '49ebc20a-9a52-468a-884d-84d2b291b8f5' : 'ae26cf27-16ef-4385-81cf-a5d335885c13'}
                size={20}
                color="black"
              />
            </Touchable>
          ) : null}
        </View>
      )}

      {navigation && browsing?.show ? (
        <FieldButton
          text="Browse for link"
          disabled={browsing.disabled}
          onPress={() =>
            navigation.push('webNav', {
              title: 'Browse for Link',
              url: browsing.originalURL || build.webSearchURL,
              onPickURL: browsing.onPickURL ?? (() => {}),
            })
          }
        />
      ) : null}

      {colorPicker && !isPicking ? (
        <FieldButton
          text={value || 'Choose a color'}
          label={`${header || 'Color'}: ${value || 'Choose a color'}`}
          color={hexOf(value) ?? undefined}
          onPress={() => setIsPicking(true)}
        />
      ) : null}
      {colorPicker && isPicking ? (
        <CustomColorPicker
          initialColor={value}
          onUpdateColor={pickColor}
          setShowColorPicker={open => {
            setTypedColor(null)
            setIsPicking(open)
          }}
        />
      ) : null}
    </View>
  )
}

type FieldButtonProps = {text: string; label?: string; color?: string; disabled?: boolean; onPress: () => void}

function FieldButton({text, label, color, disabled, onPress}: FieldButtonProps) {
  return (
    <Touchable
      style={[Style.get('button'), styles.button, color ? {backgroundColor: color} : null]}
      accessibilityLabel={label}
      disabled={disabled}
      onPress={onPress}
    >
      <FitText
        style={[
          Style.get('normalButtonText'),
          {fontSize: 16},
          color ? {color: readableOn(color), fontWeight: 'bold'} : null,
        ]}
      >
        {text}
      </FitText>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  row: {flexDirection: 'row'},
  // Faint, and still to be read.
  disabled: {opacity: 0.6},
  // As wide as the widest icon, so that the texts of a form begin below each other.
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
  button: {
    width: '50%',
    minHeight: 16,
    marginHorizontal: 0,
    alignSelf: 'flex-start',
    borderRadius: 30,
    boxShadow: '0 1px 3px rgba(0, 0, 0, 0.15)',
  },
})
