import type {FocusEvent, KeyboardEvent} from 'react'
import type {List} from './listboxHandlers'

type Key = KeyboardEvent<HTMLElement>

const isIn = (box: HTMLElement, target: EventTarget | null) => target instanceof Node && box.contains(target)

/**
 * Props for a field with a list of options, and event handlers for the box around both. Arrow keys open the list and
 * move through its options. Escape closes only the list, not the dialog around it.
 */
export function listboxHandlers({listID, isOpen, open, close, onLeave}: List) {
  const box = {
    // Capture phase, since text fields stop the propagation of their key events.
    onKeyDownCapture(event: Key) {
      const {key, target, currentTarget} = event
      const field = currentTarget.querySelector<HTMLElement>('[role=combobox]')
      const options = [...currentTarget.querySelectorAll<HTMLElement>('[role=option]')]
      const index = options.indexOf(target as HTMLElement)

      if (key === 'ArrowDown' || key === 'ArrowUp') {
        event.preventDefault()
        const current = options.findIndex(option => option.ariaSelected === 'true')
        const next = key === 'ArrowUp' ? index - 1 : index < 0 ? Math.max(current, 0) : index + 1
        if (!isOpen) open()
        else (next < 0 ? field : options[next])?.focus()
      }
      // The chosen option disappears with the list, so return the focus to the field.
      if (index >= 0 && (key === 'Enter' || key === ' ')) field?.focus()
      if (key === 'Escape' && isOpen) {
        field?.focus()
        close()
        currentTarget.dataset.closed = 'true'
      }
    },
    // Dialogs and sheets close when Escape is released. If Escape has just closed the list, the dialog must stay open.
    onKeyUpCapture(event: Key) {
      if (event.key !== 'Escape' || !event.currentTarget.dataset.closed) return
      event.stopPropagation()
      delete event.currentTarget.dataset.closed
    },
    onBlur({currentTarget, relatedTarget}: FocusEvent<HTMLElement>) {
      if (!isIn(currentTarget, relatedTarget)) onLeave()
    },
  }
  return {box, field: {'aria-controls': listID}}
}

/** Props of the list and its options. Tab skips the options, since the arrow keys move between them. */
export const listboxProps: {list: object; option: object} = {
  list: {role: 'listbox'},
  option: {role: 'option', focusable: false},
}
