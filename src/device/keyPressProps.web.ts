import type {KeyboardEvent} from 'react'

const steps: Record<string, number | undefined> = {ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1}

/** Moves the focus within a group of radio buttons if an arrow key is pressed. Screen readers announce these keys. */
function moveInGroup(event: KeyboardEvent) {
  const radio = event.currentTarget
  const step = event.altKey ? undefined : steps[event.key]
  const group = radio.matches('[role=radio]') && radio.closest('[role=radiogroup]')
  if (!step || !group) return
  event.preventDefault()
  const radios = [...group.querySelectorAll<HTMLElement>('[role=radio]:not([aria-disabled=true])')]
  radios.at((radios.indexOf(radio as HTMLElement) + step) % radios.length)?.focus()
}

/**
 * Lets users press check boxes, radio buttons and links with the keyboard: links with Enter, the others also with
 * Space. Browsers do this only for native elements such as `<button>`.
 */
export const keyPressProps = {
  onKeyDownCapture(event: KeyboardEvent) {
    moveInGroup(event)
    const element = event.currentTarget
    const isPress = event.key === 'Enter' || (event.key === ' ' && !element.matches('[role=link]'))
    if (!isPress || event.target !== element || !(element instanceof HTMLElement) || element.matches('button')) return
    event.preventDefault()
    event.stopPropagation()
    element.click()
  },
}
