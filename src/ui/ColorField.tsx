import {useState} from 'react'
import {FieldButton} from './FieldButton'
import {FieldInput, type FieldInputProps} from './FieldInput'
import {lazyComponent} from './lazyComponent'
import {hexOf, isCompleteColor} from './readable'

// Loaded on demand: the picker is large, and few people ever open it.
const CustomColorPicker = lazyComponent(() => import('./CustomColorPicker'))

/** A button in the selected colour. It opens a colour picker, and a field to type the colour into. */
export function ColorField({header, ...field}: FieldInputProps & {header?: string}) {
  const {value, onChangeText} = field
  const [isPicking, setIsPicking] = useState(false)
  /** The text in the field while the user is typing. The caller gets only complete colours, or an empty text. */
  const [enteredText, setEnteredText] = useState<string | null>(null)
  const changeText = (text: string) => {
    setEnteredText(text)
    if (text === '' || isCompleteColor(text)) onChangeText?.(text)
  }
  const pick = (hex: string) => {
    setEnteredText(null)
    onChangeText?.(hex)
  }
  const buttonText = value || 'Choose a color'

  if (!isPicking) {
    return (
      <FieldButton
        text={buttonText}
        label={`${header || 'Color'}: ${buttonText}`}
        color={hexOf(value) ?? undefined}
        onPress={() => setIsPicking(true)}
      />
    )
  }
  return (
    <>
      <FieldInput {...field} value={enteredText ?? value} onChangeText={changeText} />
      <CustomColorPicker
        initialColor={value}
        onUpdateColor={pick}
        setShowColorPicker={isOpen => {
          setEnteredText(null)
          setIsPicking(isOpen)
        }}
      />
    </>
  )
}
