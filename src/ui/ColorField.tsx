import {useState} from 'react'
import {FieldButton} from './FieldButton'
import {FieldLine, type FieldLineProps} from './FieldLine'
import {lazyComponent} from './lazyComponent'
import {hexOf, isWholeColor} from './readable'

// Loaded on demand: the picker is large, and few people ever open it.
const CustomColorPicker = lazyComponent(() => import('./CustomColorPicker'))

/** A button in the selected colour. It opens a colour picker, and a field to type the colour into. */
export function ColorField({header, ...field}: FieldLineProps & {header?: string}) {
  const {value, onChangeText} = field
  const [isPicking, setIsPicking] = useState(false)
  /** The typed text. The caller keeps the last valid colour while the next one is incomplete. */
  const [typed, setTyped] = useState<string | null>(null)
  const write = (text: string) => {
    setTyped(text)
    if (text === '' || isWholeColor(text)) onChangeText?.(text)
  }
  const pick = (hex: string) => {
    setTyped(null)
    onChangeText?.(hex)
  }
  const shown = value || 'Choose a color'

  if (!isPicking) {
    return (
      <FieldButton
        text={shown}
        label={`${header || 'Color'}: ${shown}`}
        color={hexOf(value) ?? undefined}
        onPress={() => setIsPicking(true)}
      />
    )
  }
  return (
    <>
      <FieldLine {...field} value={typed ?? value} onChangeText={write} />
      <CustomColorPicker
        initialColor={value}
        onUpdateColor={pick}
        setShowColorPicker={open => {
          setTyped(null)
          setIsPicking(open)
        }}
      />
    </>
  )
}
