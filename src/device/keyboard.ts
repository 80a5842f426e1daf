import {Keyboard, type KeyboardEvent} from 'react-native'

/** Tells the keyboard's height as it comes up, and null as it goes. Gives the function that ends it. */
export function listenToKeyboard(tell: (height: number | null) => void) {
  const rise = ({endCoordinates}: KeyboardEvent) => tell(endCoordinates.height)
  const fall = () => tell(null)
  // Android only tells afterwards.
  const listeners = [
    Keyboard.addListener('keyboardWillShow', rise),
    Keyboard.addListener('keyboardDidShow', rise),
    Keyboard.addListener('keyboardWillHide', fall),
    Keyboard.addListener('keyboardDidHide', fall),
  ]
  return () => {
    for (const listener of listeners) listener.remove()
  }
}

/** On phones, tapping a button doesn't take the focus from the text. */
export const keepsFocus = {}

type Written = {open: () => void; close: () => void}

/** A text that is written where it stands opens with the keyboard. */
export const opensForWriting = ({open}: Written): object => ({onFocus: open})
