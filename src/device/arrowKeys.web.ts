const steps: Record<string, number | undefined> = {ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1}

/** Arrow keys lead through radio buttons, as screen readers tell people. Space or Enter chooses. */
export function leadThroughChoices() {
  document.addEventListener('keydown', event => {
    const {target, key, altKey} = event
    const step = steps[key]
    if (!step || altKey || !(target instanceof HTMLElement) || !target.matches('[role=radio]')) return
    const group = target.closest('[role=radiogroup], [role=group], .screen')
    const all = [...(group?.querySelectorAll<HTMLElement>('[role=radio]:not([aria-disabled=true])') ?? [])]
    all[(all.indexOf(target) + step + all.length) % all.length]?.focus()
    event.preventDefault()
  })
}
