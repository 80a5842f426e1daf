/** Whether this element is in the formatting toolbar of a text. While the toolbar has the focus, editing goes on. */
const isToolbar = (target: EventTarget | null) => target instanceof Element && target.closest('[role=toolbar]') !== null

export const isTextField = (target: EventTarget | null) =>
  target instanceof HTMLTextAreaElement || (target instanceof HTMLInputElement && target.type !== 'checkbox')

/**
 * Reports the keyboard's height when it appears, and null when it disappears. Browsers don't tell when that happens. So
 * the keyboard counts as visible while a text field has the focus, and its height is always 0.
 */
export function listenToKeyboard(report: (height: number | null) => void) {
  let isPressing = false
  let isHiding = false
  const reportHidden = () => {
    if (isHiding) report(null)
    isHiding = false
  }
  const show = ({target}: FocusEvent) => {
    if (!isTextField(target)) return
    reportHidden()
    report(0)
  }
  // If a click takes the focus away, this waits until the click ends. Otherwise, elements that disappear with the
  // keyboard would move the pressed button away.
  const hide = ({relatedTarget}: FocusEvent) => {
    isHiding = !isToolbar(relatedTarget)
    if (!isPressing) reportHidden()
  }
  const press = () => {
    isPressing = true
  }
  const release = () => {
    isPressing = false
    setTimeout(reportHidden)
  }
  const listeners = {focusin: show, focusout: hide, mousedown: press, mouseup: release}
  const entries = Object.entries(listeners) as [string, (event: Event) => void][]
  for (const [name, listener] of entries) document.addEventListener(name, listener, true)
  return () => {
    isHiding = false
    for (const [name, listener] of entries) document.removeEventListener(name, listener, true)
  }
}

/** Keys that don't type anything. Screen readers use some of them for their own commands. */
const nonTypingKeys = ['Tab', 'Shift', 'Control', 'Alt', 'Meta', 'CapsLock', 'Insert']

type InlineText = {open: () => void; close: () => void}

/**
 * Event handlers for a text that is edited in place: a click or typing starts editing, and Escape ends it. Moving the
 * focus to the text with the Tab key doesn't start editing. Otherwise, Tab could never reach the next text, since all
 * other texts are locked while one is edited.
 */
export const inlineEditProps = ({open, close}: InlineText) => ({
  onClick: open,
  // Dictated or pasted text comes without a key press.
  onChange: open,
  onKeyPress({key}: {key: string}) {
    if (key === 'Escape') close()
    else if (!nonTypingKeys.includes(key)) open()
  },
})

/** For buttons: in browsers, clicking them would take the focus away from the text. */
export const keepFocusProps = {onMouseDown: (event: {preventDefault: () => void}) => event.preventDefault()}
