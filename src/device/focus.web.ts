import {type RefObject, useEffect, useLayoutEffect, useRef} from 'react'
import {isTextField} from './keyboard.web'

/** Gives the focus back to what had it, unless somebody has taken it further meanwhile. */
function giveBack(before: Element | null) {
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

/** Whoever goes back finds the focus on what they had opened the last screen with. `keys` name the screens in order. */
export function useFocusBelow(keys: string[]) {
  const left = useRef(new Map<string, Element>())
  const shown = useRef(keys)
  useLayoutEffect(() => {
    const before = shown.current
    const [top = '', topBefore = ''] = [keys.at(-1), before.at(-1)]
    if (top === topBefore) return
    shown.current = keys
    const {activeElement} = document
    // A text field would bring up a phone's keyboard.
    if (keys.includes(topBefore) && activeElement && !isTextField(activeElement))
      left.current.set(topBefore, activeElement)
    if (before.includes(top)) giveBack(left.current.get(top) ?? null)
  })
}
