import {type ComponentProps, useEffect, useState} from 'react'
import type {TextBlock} from '#/core/blocks'
import {addBulletPoints, withoutBulletPoints} from '#/core/text'
import type {TextInput} from '#/ui/TextInput'

type Field = Pick<ComponentProps<typeof TextInput>, 'value' | 'selection' | 'onSelectionChange' | 'onChangeText'>

/**
 * A text with bullets is written without them. They go once it is known where somebody tapped: before that, the text
 * would move away under the finger.
 */
export function useBullets({text, bulletPoints}: TextBlock, isOpen: boolean, write: (text: string) => void): Field {
  const [isPlaced, setIsPlaced] = useState(false)
  const [selection, setSelection] = useState<Field['selection']>()
  useEffect(() => {
    if (!isOpen) setIsPlaced(false)
  }, [isOpen])
  useEffect(() => {
    // Set only for the moment at which the bullets go: then the cursor can be moved again.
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
