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

/**
 * Props for buttons beside a text field, so that a tap on them leaves the focus in the field. Only browsers need such
 * props.
 */
export const keepFocusProps = {}

type InlineText = {open: () => void; close: () => void}

/**
 * Event handlers for a text that is edited in place: editing starts when it gets the focus. Only browsers use `close`,
 * for the Escape key.
 */
export const inlineEditProps = ({open}: InlineText): object => ({onFocus: open})
