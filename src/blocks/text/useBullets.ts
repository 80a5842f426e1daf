import {type ComponentProps, useEffect, useState} from 'react'
import type {TextBlock} from '#/core/blocks'
import {addBulletPoints, withoutBulletPoints} from '#/core/text'
import type {TextInput} from '#/ui/TextInput'

type Field = Pick<ComponentProps<typeof TextInput>, 'value' | 'selection' | 'onSelectionChange' | 'onChangeText'>

/**
 * Props for a text field that shows a bullet before each line until the user edits the text. The bullets aren't part of
 * the stored text.
 *
 * When the user taps the text, the bullets stay until the field has reported the position of the cursor. If they
 * disappeared earlier, the text would move under the finger, and the cursor would miss the tapped letter.
 */
export function useBullets(
  {text, bulletPoints}: TextBlock,
  isOpen: boolean,
  onChangeText: (text: string) => void,
): Field {
  const [isCursorKnown, setIsCursorKnown] = useState(false)
  const [selection, setSelection] = useState<Field['selection']>()
  useEffect(() => {
    if (!isOpen) setIsCursorKnown(false)
  }, [isOpen])
  useEffect(() => {
    // The selection is set only once, when the bullets disappear. After that, the user controls the cursor again.
    if (isOpen && selection) setSelection(undefined)
  }, [isOpen, selection])

  if (!bulletPoints || (isOpen && isCursorKnown)) {
    return {value: text ?? '', selection, onSelectionChange: () => setIsCursorKnown(true), onChangeText}
  }
  const value = addBulletPoints(text)
  const rawIndexOf = (shownIndex: number) => withoutBulletPoints(value.slice(0, shownIndex)).length
  return {
    value,
    onSelectionChange({nativeEvent}) {
      const {start, end} = nativeEvent.selection
      setSelection({start: rawIndexOf(start), end: rawIndexOf(end)})
      setIsCursorKnown(true)
    },
    onChangeText(enteredText) {
      setIsCursorKnown(true)
      onChangeText(withoutBulletPoints(enteredText))
    },
  }
}
