import {type RefObject, useEffect, useLayoutEffect, useRef, useState} from 'react'
import {controls, nameOf} from './controls.web'

/** Gives the focus back to what had it, unless somebody has taken it further meanwhile. */
export function giveBack(before?: Element | null) {
  if (document.activeElement === document.body && before instanceof HTMLElement) before.focus({preventScroll: true})
}

/**
 * For the content of dialogs and other things that cover a screen: when it is gone, the focus is back where it was.
 * Nothing answers meanwhile but the `cover`, if there is one.
 */
export function useFocusReturn(cover?: RefObject<unknown>) {
  // Read before something inside takes it.
  const [before] = useState(() => document.activeElement)
  useEffect(() => () => giveBack(before), [before])
  // Ends earlier than the effect above: what doesn't answer takes no focus.
  useLayoutEffect(() => {
    const element = cover?.current
    return element instanceof HTMLElement ? shutOut(element.closest<HTMLElement>('body > *') ?? element) : undefined
  }, [cover])
}

/** Makes everything around the element inert, as far as its screen goes, until the returned function is called. */
function shutOut(element: HTMLElement) {
  const shut: HTMLElement[] = []
  for (let part = element; part.parentElement && !part.matches('.screen, body'); part = part.parentElement) {
    for (const beside of part.parentElement.children) {
      if (beside === part || !(beside instanceof HTMLElement) || beside.inert) continue
      beside.inert = true
      shut.push(beside)
    }
  }
  return () => {
    for (const beside of shut) beside.inert = false
  }
}

/** For panels over a screen that aren't a `Modal`: while one covers the screen, the focus stays inside. */
export function useHeldFocus(view: RefObject<unknown>, covers: boolean) {
  useEffect(() => {
    const element = view.current
    if (!covers || !(element instanceof HTMLElement)) return
    const before = document.activeElement
    element.setAttribute('role', 'dialog')
    const title = element.querySelector<HTMLElement>(headings)
    // One without a title is called after what opened it, or after its screen when that is gone.
    element.ariaLabel = nameOf(
      title ?? before?.closest(controls) ?? element.closest('.screen')?.querySelector(headings),
    )
    rest(title ?? element)
    // Its neighbours stay usable: one of them closes it when touched.
    const letIn = element.parentElement ? shutOut(element.parentElement) : () => {}
    return () => {
      element.removeAttribute('role')
      letIn()
      giveBack(before)
    }
  }, [view, covers])
}

export const headings = 'h1, [role=heading]'
/** With the button beside a panel that closes it. */
export const covering = '[aria-modal], :has(> [role=dialog])'

/** Holds the focus without being a control: a screen reader says what stands there, and Enter does nothing. */
export function rest(place: HTMLElement) {
  if (!place.hasAttribute('tabindex')) place.tabIndex = -1
  place.focus({preventScroll: true})
}

/**
 * Moves the focus to the title of a screen that opens, so that screen readers say it. A focus on the new screen stays
 * where it is.
 */
export function useOpeningHeard(top?: string) {
  const first = useRef(top)
  useEffect(() => {
    // When the page loads, screen readers begin by themselves.
    if (top === first.current) return
    first.current = undefined
    const screen = [...document.querySelectorAll('.screen')].at(-1)
    if (!screen) return
    const look = () => {
      const title = screen.querySelector<HTMLElement>(headings)
      const {activeElement} = document
      // Something on the screen below may still have the focus for a moment.
      const isFree = activeElement === document.body || activeElement?.closest('.screen[inert]')
      // The menu that opened the screen closes a moment later.
      if (!title || (!isFree && activeElement?.closest(covering))) return
      observer.disconnect()
      if (isFree) rest(title)
    }
    const observer = new MutationObserver(look)
    observer.observe(document.body, {childList: true, subtree: true})
    look()
    return () => observer.disconnect()
  }, [top])
}
