import type {ComponentProps} from 'react'
import {Button} from '#/ui/Button'
import {InputBox} from '#/ui/InputBox'

type Props = Omit<ComponentProps<typeof InputBox>, 'error'> & {
  value: string
  savedText: string
  saveText: string
  onSave: () => void
  /** Why the text can't be saved, or false if it can. Undefined for fields that accept any text. */
  validationError?: string | false
}

/** A text field with its own save button, which appears when the text was changed. */
export function SavedField({savedText, saveText, onSave, validationError, ...field}: Props) {
  const isChanged = field.value !== savedText
  return (
    <>
      <InputBox
        flexibleWidth
        {...field}
        error={(isChanged && validationError) || undefined}
        isValid={isChanged && validationError === false}
      />
      {isChanged && !validationError ? (
        <Button text={saveText} small flat align="left" noMargin style={{marginTop: 8}} onPress={onSave} />
      ) : null}
    </>
  )
}
