/** The toolbar belongs to the text: while the focus is there, the text is still being written. */
const isToolbar = (target: EventTarget | null) => target instanceof Element && target.closest('[role=toolbar]') !== null

export const isTextField = (target: EventTarget | null) =>
  target instanceof HTMLTextAreaElement || (target instanceof HTMLInputElement && target.type !== 'checkbox')

/** No browser tells of its keyboard: it counts as up, and as taking no room, while a text field has the focus. */
export function listenToKeyboard(tell: (height: number | null) => void) {
  let isPressing = false
  let isFalling = false
  const settle = () => {
    if (isFalling) tell(null)
    isFalling = false
  }
  const rise = ({target}: FocusEvent) => {
    if (!isTextField(target)) return
    settle()
    tell(0)
  }
  // Waits for the end of a click: what disappears with the keyboard would move the pressed button away.
  const fall = ({relatedTarget}: FocusEvent) => {
    isFalling = !isToolbar(relatedTarget)
    if (!isPressing) settle()
  }
  const press = () => {
    isPressing = true
  }
  const release = () => {
    isPressing = false
    setTimeout(settle)
  }
  const listeners = {focusin: rise, focusout: fall, mousedown: press, mouseup: release}
  const all = Object.entries(listeners) as [string, (event: Event) => void][]
  for (const [name, listener] of all) document.addEventListener(name, listener, true)
  return () => {
    isFalling = false
    for (const [name, listener] of all) document.removeEventListener(name, listener, true)
  }
}

/** Screen readers use some of them for themselves. */
const writesNothing = ['Tab', 'Shift', 'Control', 'Alt', 'Meta', 'CapsLock', 'Insert']

type Written = {open: () => void; close: () => void}

/**
 * A text that is written where it stands opens to a click or to typing, and closes by Escape. Tab only passes: while one
 * is open, the others are locked, and keys would never get there.
 */
export const opensForWriting = ({open, close}: Written) => ({
  onClick: open,
  // What is dictated or pasted comes without a key.
  onChange: open,
  onKeyPress({key}: {key: string}) {
    if (key === 'Escape') close()
    else if (!writesNothing.includes(key)) open()
  },
})

/** A click elsewhere would take the focus away from the text. */
export const keepsFocus = {onMouseDown: (event: {preventDefault: () => void}) => event.preventDefault()}
