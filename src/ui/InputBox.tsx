import {useId, useState} from 'react'
import {type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle} from 'react-native'
import {build} from '#build/build'
import {ColorField} from './ColorField'
import {FieldButton} from './FieldButton'
import {FieldHeading, fieldName} from './FieldHeading'
import {FieldInput, type FieldInputProps} from './FieldInput'
import {NewerText} from './NewerText'
import {palette} from './palette'
import {Text} from './Text'
import {useNavigation} from './useNavigation'

type InputBoxProps = FieldInputProps & {
  header?: string
  headerColorOverride?: string
  headerStyle?: StyleProp<TextStyle>
  showAsOptional?: boolean
  description?: string
  /** Why the text is invalid. Hidden until the field loses focus or is submitted, so as not to interrupt typing. */
  error?: string
  /** What another user has stored in this field since it was loaded, from `useSharedTexts`. */
  newer?: string
  style?: StyleProp<ViewStyle>
  /** Replaces the field by a button in the selected colour, which opens a picker. */
  colorPicker?: boolean
  browseForLinkOptions?: {
    show?: boolean
    originalURL?: string
    onPickURL?: (url: string) => void
    disabled?: boolean
  }
}

/** A text field with a heading. The heading is also its accessible name, unless `accessibilityLabel` is given. */
export function InputBox({
  header,
  headerColorOverride,
  headerStyle,
  showAsOptional,
  description,
  error,
  newer,
  style,
  colorPicker,
  browseForLinkOptions: browseOptions,
  ...fieldProps
}: InputBoxProps) {
  const navigation = useNavigation()
  const name = fieldName(header, showAsOptional) || fieldProps.placeholder
  const [wasLeft, setWasLeft] = useState(false)
  const errorID = useId()
  const isErrorShown = wasLeft && error !== undefined
  // A field that is left empty shows no error.
  const noteLeaving = () => setWasLeft(Boolean(fieldProps.value))
  const field: FieldInputProps = {
    isInvalid: error !== undefined,
    ...fieldProps,
    accessibilityLabel: fieldProps.accessibilityLabel ?? name,
    onBlur(event) {
      noteLeaving()
      fieldProps.onBlur?.(event)
    },
    onSubmitEditing(event) {
      noteLeaving()
      fieldProps.onSubmitEditing?.(event)
    },
    // Makes screen readers read the error when the user returns to the field.
    ...(isErrorShown && {'aria-describedby': errorID}),
  }
  return (
    <View style={[{width: '100%', marginTop: header ? 20 : 3}, style]}>
      <FieldHeading
        text={header}
        isOptional={showAsOptional}
        description={description}
        style={[headerColorOverride ? {color: headerColorOverride} : null, headerStyle]}
      />
      <NewerText text={newer} />
      {colorPicker ? <ColorField {...field} header={header} /> : <FieldInput {...field} />}
      {isErrorShown ? (
        <Text id={errorID} role="alert" style={styles.error}>
          {error}
        </Text>
      ) : null}
      {navigation && browseOptions?.show ? (
        <FieldButton
          text="Browse for link"
          disabled={browseOptions.disabled}
          onPress={() =>
            navigation.push('webNav', {
              title: 'Browse for Link',
              url: browseOptions.originalURL || build.webSearchURL,
              onPickURL: browseOptions.onPickURL ?? (() => {}),
            })
          }
        />
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({error: {marginTop: 6, color: palette.red}})
