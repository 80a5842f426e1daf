/** There keys reach the buttons that change the text: it is still being written. */
const isToolbar = (target: EventTarget | null) => target instanceof Element && target.closest('[role=toolbar]') !== null

export const isTextField = (target: EventTarget | null) =>
  target instanceof HTMLTextAreaElement || (target instanceof HTMLInputElement && target.type !== 'checkbox')

/** No browser tells of its keyboard: it counts as up, and as taking no room, while a text field has the focus. */
export function listenToKeyboard(tell: (height: number | null) => void) {
  const rise = (event: FocusEvent) => isTextField(event.target) && tell(0)
  const fall = ({relatedTarget}: FocusEvent) => isToolbar(relatedTarget) || tell(null)
  document.addEventListener('focusin', rise)
  document.addEventListener('focusout', fall)
  return () => {
    document.removeEventListener('focusin', rise)
    document.removeEventListener('focusout', fall)
  }
}

/** A click elsewhere would take the focus away from the text. */
export const keepsFocus = {onMouseDown: (event: {preventDefault: () => void}) => event.preventDefault()}
