import {type RefObject, useEffect, useLayoutEffect, useRef, useState} from 'react'
import {accessibleName, controls} from './controls.web'

/** Returns the focus to the element `before`, unless another element has it now. */
export function restoreFocus(before?: Element | null) {
  if (document.activeElement === document.body && before instanceof HTMLElement) before.focus({preventScroll: true})
}

/**
 * For dialogs and other elements that cover a screen: returns the focus to its previous place when they close. With
 * `cover`, everything else is inert meanwhile.
 */
export function useRestoreFocus(cover?: RefObject<unknown>) {
  // Read during the first render, before an element inside takes the focus.
  const [before] = useState(() => document.activeElement)
  useEffect(() => () => restoreFocus(before), [before])
  // Layout effects are cleaned up before the effect above. That is necessary, since inert elements can't get the focus.
  useLayoutEffect(() => {
    const element = cover?.current
    return element instanceof HTMLElement ? makeInert(element.closest<HTMLElement>('body > *') ?? element) : undefined
  }, [cover])
}

/** Makes everything else on the element's screen inert, until the returned function is called. */
function makeInert(element: HTMLElement) {
  const changed: HTMLElement[] = []
  for (let part = element; part.parentElement && !part.matches('.screen, body'); part = part.parentElement) {
    for (const sibling of part.parentElement.children) {
      if (sibling === part || !(sibling instanceof HTMLElement) || sibling.inert) continue
      sibling.inert = true
      changed.push(sibling)
    }
  }
  return () => {
    for (const sibling of changed) sibling.inert = false
  }
}

/** Focus trap for panels that aren't a `Modal`: the focus stays inside while the panel covers the screen. */
export function useFocusTrap(view: RefObject<unknown>, covers: boolean) {
  useEffect(() => {
    const element = view.current
    if (!covers || !(element instanceof HTMLElement)) return
    const before = document.activeElement
    element.setAttribute('role', 'dialog')
    const title = element.querySelector<HTMLElement>(headings)
    // A panel without a title gets the name of the button that opened it or, if that is gone, of its screen.
    element.ariaLabel = accessibleName(
      title ?? before?.closest(controls) ?? element.closest('.screen')?.querySelector(headings),
    )
    focusSilently(title ?? element)
    // The panel's siblings stay usable, since one of them closes it when tapped.
    const undo = element.parentElement ? makeInert(element.parentElement) : () => {}
    return () => {
      element.removeAttribute('role')
      undo()
      restoreFocus(before)
    }
  }, [view, covers])
}

export const headings = 'h1, [role=heading]'
/** Selector for dialogs, and for the parent of a panel, which also contains the button that closes the panel. */
export const covering = '[aria-modal], :has(> [role=dialog])'

/** Focuses an element that is no control. Screen readers read it, and Enter does nothing. */
export function focusSilently(place: HTMLElement) {
  if (!place.hasAttribute('tabindex')) place.tabIndex = -1
  place.focus({preventScroll: true})
}

/**
 * Moves the focus to the title of a newly opened screen, so that screen readers announce it. Does nothing if an element
 * on the new screen already has the focus.
 */
export function useAnnounceScreen(top?: string) {
  const first = useRef(top)
  useEffect(() => {
    // When the page loads, screen readers start reading by themselves.
    if (top === first.current) return
    first.current = undefined
    const screen = [...document.querySelectorAll('.screen')].at(-1)
    if (!screen) return
    const look = () => {
      const title = screen.querySelector<HTMLElement>(headings)
      const {activeElement} = document
      // An element on the screen below may still have the focus for a moment.
      const isFree = activeElement === document.body || activeElement?.closest('.screen[inert]')
      // The menu that opened the screen closes a moment later.
      if (!title || (!isFree && activeElement?.closest(covering))) return
      observer.disconnect()
      if (isFree) focusSilently(title)
    }
    const observer = new MutationObserver(look)
    observer.observe(document.body, {childList: true, subtree: true})
    look()
    return () => observer.disconnect()
  }, [top])
}
