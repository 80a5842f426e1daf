import type {KeyboardEvent} from 'react'

/** Browsers press buttons by key, and nothing else: here check boxes, options and links answer too. */
export const pressedByKeys = {
  onKeyDownCapture(event: KeyboardEvent) {
    const element = event.currentTarget
    const presses = event.key === 'Enter' || (event.key === ' ' && !element.matches('[role=link]'))
    if (!presses || event.target !== element || !(element instanceof HTMLElement) || element.matches('button')) return
    event.preventDefault()
    event.stopPropagation()
    element.click()
  },
}
