import type {ComponentProps} from 'react'
import {StyleSheet} from 'react-native'
import {Button} from '#/ui/Button'
import {InputBox} from '#/ui/InputBox'
import {palette} from '#/ui/palette'
import {Text} from '#/ui/Text'

type Props = Omit<ComponentProps<typeof InputBox>, 'mistake'> & {
  value: string
  saved: string
  saveText: string
  onSave: () => void
  /** Why the text can't be saved; false when it can. Undefined for fields that take any text. */
  mistake?: string | false
}

/** A text that is stored when its own button is pressed, which is there while it differs. */
export function SavedField({saved, saveText, onSave, mistake, ...field}: Props) {
  const isChanged = field.value !== saved
  return (
    <>
      <InputBox
        flexibleWidth
        {...field}
        isInvalid={isChanged && Boolean(mistake)}
        isValid={isChanged && mistake === false}
      />
      {isChanged && mistake ? (
        <Text role="alert" style={styles.mistake}>
          {mistake}
        </Text>
      ) : isChanged ? (
        <Button text={saveText} small flat align="left" noMargin style={styles.button} onPress={onSave} />
      ) : null}
    </>
  )
}

const styles = StyleSheet.create({
  mistake: {marginTop: 6, color: palette.red},
  button: {marginTop: 8},
})
