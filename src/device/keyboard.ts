import {Keyboard, type KeyboardEvent} from 'react-native'

/**
 * Reports the keyboard's height when it appears, and null when it disappears. Returns the function that stops
 * listening.
 */
export function listenToKeyboard(report: (height: number | null) => void) {
  const show = ({endCoordinates}: KeyboardEvent) => report(endCoordinates.height)
  const hide = () => report(null)
  // Android has only the "Did" events.
  const listeners = [
    Keyboard.addListener('keyboardWillShow', show),
    Keyboard.addListener('keyboardDidShow', show),
    Keyboard.addListener('keyboardWillHide', hide),
    Keyboard.addListener('keyboardDidHide', hide),
  ]
  return () => {
    for (const listener of listeners) listener.remove()
  }
}

/** For buttons beside a text field. Phones need no props: tapping a button there doesn't take the focus away. */
export const keepFocusProps = {}

type InlineText = {open: () => void; close: () => void}

/** Event handlers for a text that is edited in place: editing starts when it gets the focus. */
export const inlineEditProps = ({open}: InlineText): object => ({onFocus: open})
