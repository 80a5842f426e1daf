import type {ComponentProps} from 'react'
import {Button} from '#/ui/Button'
import {InputBox} from '#/ui/InputBox'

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
        mistake={(isChanged && mistake) || undefined}
        isValid={isChanged && mistake === false}
      />
      {isChanged && !mistake ? (
        <Button text={saveText} small flat align="left" noMargin style={{marginTop: 8}} onPress={onSave} />
      ) : null}
    </>
  )
}
