import {type RefObject, useEffect, useLayoutEffect, useRef, useState} from 'react'
import {accessibleName, controlSelector} from './controls.web'

/** Returns the focus to the element `previous`, unless another element has it now. */
export function restoreFocus(previous?: Element | null) {
  if (document.activeElement === document.body && previous instanceof HTMLElement) previous.focus({preventScroll: true})
}

/** Returns the focus to its previous place when a dialog or panel closes. */
export function useRestoreFocus() {
  // Read during the first render, before an element inside takes the focus.
  const [previous] = useState(() => document.activeElement)
  useEffect(() => () => restoreFocus(previous), [previous])
}

/** Makes everything outside a dialog inert while it is open. */
export function useInertOutside(dialog: RefObject<unknown>) {
  // A layout effect, since these are cleaned up before the effect of `useRestoreFocus`: inert elements can't get the
  // focus.
  useLayoutEffect(() => {
    const element = dialog.current
    return element instanceof HTMLElement ? makeInert(element.closest<HTMLElement>('body > *') ?? element) : undefined
  }, [dialog])
}

/**
 * Makes everything else on the element's screen inert, until the returned function is called. If the element is outside
 * all screens, like a `Modal`, everything else on the page becomes inert.
 */
function makeInert(element: HTMLElement) {
  const madeInert: HTMLElement[] = []
  for (
    let ancestor = element;
    ancestor.parentElement && !ancestor.matches('.screen, body');
    ancestor = ancestor.parentElement
  ) {
    for (const sibling of ancestor.parentElement.children) {
      if (sibling === ancestor || !(sibling instanceof HTMLElement) || sibling.inert) continue
      sibling.inert = true
      madeInert.push(sibling)
    }
  }
  return () => {
    for (const sibling of madeInert) sibling.inert = false
  }
}

/** Focus trap for panels that aren't a `Modal`: the focus stays inside while the panel covers the screen. */
export function useFocusTrap(view: RefObject<unknown>, isCovering: boolean) {
  useEffect(() => {
    const element = view.current
    if (!isCovering || !(element instanceof HTMLElement)) return
    const previous = document.activeElement
    element.setAttribute('role', 'dialog')
    const title = element.querySelector<HTMLElement>(headingSelector)
    // A panel without a title gets the name of the button that opened it or, if that is gone, of its screen.
    element.ariaLabel = accessibleName(
      title ?? previous?.closest(controlSelector) ?? element.closest('.screen')?.querySelector(headingSelector),
    )
    focusStaticElement(title ?? element)
    // The panel's siblings stay usable, since one of them closes it when tapped.
    const undo = element.parentElement ? makeInert(element.parentElement) : () => {}
    return () => {
      element.removeAttribute('role')
      undo()
      restoreFocus(previous)
    }
  }, [view, isCovering])
}

export const headingSelector = 'h1, [role=heading]'
/** Selector for dialogs, and for the parent of a panel, which also contains the button that closes the panel. */
export const coverSelector = '[aria-modal], :has(> [role=dialog])'

/** Focuses an element that isn't a control. Screen readers read it, and Enter does nothing. */
export function focusStaticElement(element: HTMLElement) {
  if (!element.hasAttribute('tabindex')) element.tabIndex = -1
  element.focus({preventScroll: true})
}

/**
 * Moves the focus to the title of a newly opened screen, so that screen readers announce it. Does nothing if an element
 * on the new screen already has the focus.
 */
export function useFocusScreenTitle(topScreenKey?: string) {
  const initialKey = useRef(topScreenKey)
  useEffect(() => {
    // When the page loads, screen readers start reading by themselves.
    if (topScreenKey === initialKey.current) return
    initialKey.current = undefined
    const screen = [...document.querySelectorAll('.screen')].at(-1)
    if (!screen) return
    const focusTitle = () => {
      const title = screen.querySelector<HTMLElement>(headingSelector)
      const {activeElement} = document
      // An element on the screen below may still have the focus for a moment.
      const isFree = activeElement === document.body || activeElement?.closest('.screen[inert]')
      // If the focus is still in the menu that opened the screen, the observer tries again when the menu has closed.
      if (!title || (!isFree && activeElement?.closest(coverSelector))) return
      observer.disconnect()
      if (isFree) focusStaticElement(title)
    }
    const observer = new MutationObserver(focusTitle)
    observer.observe(document.body, {childList: true, subtree: true})
    focusTitle()
    return () => observer.disconnect()
  }, [topScreenKey])
}
