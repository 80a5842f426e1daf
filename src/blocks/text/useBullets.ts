import {type ComponentProps, useEffect, useState} from 'react'
import type {TextBlock} from '#/core/blocks'
import {addBulletPoints, withoutBulletPoints} from '#/core/text'
import type {TextInput} from '#/ui/TextInput'

type Field = Pick<ComponentProps<typeof TextInput>, 'value' | 'selection' | 'onSelectionChange' | 'onChangeText'>

/**
 * Props for a text field that shows bullets until the user starts to write: they aren't part of the text. They
 * disappear only once the cursor position is known: earlier, the text would move away under the finger.
 */
export function useBullets({text, bulletPoints}: TextBlock, isOpen: boolean, write: (text: string) => void): Field {
  const [isPlaced, setIsPlaced] = useState(false)
  const [selection, setSelection] = useState<Field['selection']>()
  useEffect(() => {
    if (!isOpen) setIsPlaced(false)
  }, [isOpen])
  useEffect(() => {
    // The selection is controlled only while the bullets disappear, so that the user can move the cursor afterwards.
    if (isOpen && selection) setSelection(undefined)
  }, [isOpen, selection])

  if (!bulletPoints || (isOpen && isPlaced)) {
    return {value: text ?? '', selection, onSelectionChange: () => setIsPlaced(true), onChangeText: write}
  }
  const value = addBulletPoints(text)
  const placeOf = (shown: number) => withoutBulletPoints(value.slice(0, shown)).length
  return {
    value,
    onSelectionChange({nativeEvent}) {
      const {start, end} = nativeEvent.selection
      setSelection({start: placeOf(start), end: placeOf(end)})
      setIsPlaced(true)
    },
    onChangeText(typed) {
      setIsPlaced(true)
      write(withoutBulletPoints(typed))
    },
  }
}
