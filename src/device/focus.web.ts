import {type RefObject, useEffect, useRef} from 'react'

/** Gives the focus back to what had it, unless somebody has taken it further meanwhile. */
export function giveBack(before?: Element | null) {
  if (document.activeElement === document.body && before instanceof HTMLElement) before.focus({preventScroll: true})
}

/** Belongs inside what covers a screen: once that has gone, the focus is where it was before. */
export function useFocusReturn() {
  useEffect(() => {
    const before = document.activeElement
    return () => giveBack(before)
  }, [])
}

/** What stands beside an element on its screen can't be reached until the answer is called. */
function shutOut(element: HTMLElement) {
  const shut: HTMLElement[] = []
  for (let part = element; part.parentElement && !part.matches('.screen'); part = part.parentElement) {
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

/** For what lies over its screen without being a `Modal`: while it covers that, keys stay inside it. */
export function useHeldFocus(view: RefObject<unknown>, covers: boolean) {
  useEffect(() => {
    const element = view.current
    if (!covers || !(element instanceof HTMLElement)) return
    const before = document.activeElement
    element.focus({preventScroll: true})
    // Beside it lies what closes it when touched.
    const letIn = element.parentElement ? shutOut(element.parentElement) : () => {}
    return () => {
      letIn()
      giveBack(before)
    }
  }, [view, covers])
}

/** Holds the focus without being a control: a screen reader says what stands there, and Enter does nothing. */
function rest(place: HTMLElement) {
  if (!place.hasAttribute('tabindex')) place.tabIndex = -1
  place.focus({preventScroll: true})
}

/** A screen that opens is heard by its title, once that has come. Who is somewhere on it by then stays there. */
export function useOpeningHeard(top?: string) {
  const first = useRef(top)
  useEffect(() => {
    // At a start the browser itself reads the page.
    if (top === first.current) return
    first.current = undefined
    const screen = [...document.querySelectorAll('.screen')].at(-1)
    if (!screen) return
    const look = () => {
      const title = screen.querySelector<HTMLElement>('h1, [role=heading]')
      const {activeElement} = document
      // A menu that it was opened from goes a moment later.
      if (!title || activeElement?.closest('[aria-modal]')) return
      observer.disconnect()
      // What lies below keeps the focus for another moment.
      if (activeElement === document.body || activeElement?.closest('.screen[inert]')) rest(title)
    }
    const observer = new MutationObserver(look)
    observer.observe(document.body, {childList: true, subtree: true})
    look()
    return () => observer.disconnect()
  }, [top])
}

const controls = 'button, a, input, textarea, [role=button], [role=link], [role=checkbox], [role=radio], [role=switch]'

/** Where what had the focus goes away from its screen, keys and screen readers go on with what stands there now. */
export function keepPlace() {
  let last: Element | null = null
  /** Where it was, while a question about it still covers its screen. */
  let left: HTMLElement[] = []
  document.addEventListener('focusin', ({target}) => {
    // What covers a screen gives the focus back by itself, unless that place has gone meanwhile.
    if (!(target instanceof Element) || target.closest('[aria-modal]')) return
    last = target
    left = []
  })
  new MutationObserver(changes => {
    if (last && !last.isConnected) {
      left = placesOf(last, changes)
      last = null
    }
    if (document.activeElement !== document.body) return
    const place = left.find(element => element.isConnected)
    left = []
    if (place) rest(place)
  }).observe(document, {childList: true, subtree: true})
}

/** What stands where an element has just gone from, and at last what it stood in. */
function placesOf(gone: Element, changes: MutationRecord[]) {
  const change = changes.findLast(
    ({target, removedNodes}) => target.isConnected && [...removedNodes].some(node => node.contains(gone)),
  )
  const around = change?.target
  if (!(around instanceof HTMLElement) || !around.closest('.screen')) return []
  const came = changes.flatMap(({target, addedNodes}) => (target === around ? [...addedNodes] : []))
  // Never on a control: who presses Enter once more would do the same to the next row.
  const beside = [...came, change?.nextSibling, change?.previousSibling].filter(
    node => node instanceof HTMLElement && node.isConnected && node.textContent && !node.matches(controls),
  )
  return [...(beside as HTMLElement[]), around]
}
