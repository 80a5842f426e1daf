import {controlSelector} from './controls.web'
import {coverSelector, focusStaticElement, headingSelector, restoreFocus} from './focus.web'

/** The state of the focus in one layer: all screens together, or one panel above them. */
type Layer = {
  /** The element that had the focus last. */
  lastFocused?: Element
  /**
   * The screen's title. The focus avoids it, since the user has already heard it. Null if `lastFocused` is a heading,
   * so that a title that is replaced while it has the focus passes it on to the new title.
   */
  title?: string | null
  /** Elements that can get the focus if `lastFocused` was removed. Saved until nothing covers them any more. */
  candidates: HTMLElement[]
}

/**
 * When the focused element is removed from its screen or panel, moves the focus to the element that took its place.
 * Otherwise, the Tab key and screen readers would start again at the top.
 */
export function recoverLostFocus() {
  /** Layers by panel, with null for the screens. The layer that was focused last is at the end. */
  const layers = new Map<Element | null, Layer>()
  document.addEventListener('focusin', ({target}) => {
    if (!(target instanceof Element)) return
    const panel = target.closest(coverSelector)
    const title = target.matches(headingSelector) ? null : target.closest('.screen')?.querySelector('h1')?.textContent
    layers.delete(panel)
    layers.set(panel, {lastFocused: target, title, candidates: []})
  })
  new MutationObserver(changes => {
    for (const [panel, layer] of layers) {
      // Closed panels return the focus themselves.
      if (panel && !panel.isConnected) layers.delete(panel)
      else if (layer.lastFocused && !layer.lastFocused.isConnected) {
        layer.candidates = candidatesFor(layer.lastFocused, changes, layer.title).filter(
          element => element.closest(coverSelector) === panel,
        )
        layer.lastFocused = undefined
      }
    }
    if (document.activeElement !== document.body) return
    // A busy button is disabled and loses the focus. Return it when the button is enabled again.
    const latest = [...layers.values()].at(-1)?.lastFocused
    const isEnabledAgain = changes.some(({target, attributeName}) => target === latest && attributeName === 'disabled')
    if (isEnabledAgain) {
      // If new fields have appeared beside the button, focus these instead, since the user has to fill them in first.
      const newFields = addedTo(latest?.parentElement, changes).find(
        node => node instanceof HTMLElement && node.querySelector(controlSelector),
      )
      return newFields ? focusStaticElement(newFields as HTMLElement) : restoreFocus(latest)
    }
    const candidates = [...layers.values()].toReversed().flatMap(({candidates}) => candidates)
    const next = candidates.find(element => element.isConnected && !element.closest('[inert]'))
    if (next) focusStaticElement(next)
  }).observe(document, {childList: true, subtree: true, attributeFilter: ['inert', 'disabled']})
}

const addedTo = (parent: Node | null | undefined, changes: MutationRecord[]) =>
  changes.flatMap(({target, addedNodes}) => (target === parent ? [...addedNodes] : []))

/** Elements that can take over the focus of a removed element: first those in its place, then its parent. */
function candidatesFor(removed: Element, changes: MutationRecord[], title?: string | null) {
  const change = changes.findLast(
    ({target, removedNodes}) => target.isConnected && [...removedNodes].some(node => node.contains(removed)),
  )
  const parent = change?.target
  if (!(parent instanceof HTMLElement) || !parent.closest(`.screen, ${coverSelector}`)) return []
  const added = addedTo(parent, changes)
  const isControl = (node?: Node | null) => node instanceof Element && node.matches(controlSelector)
  const {previousSibling, nextSibling} = change ?? {}
  // If a control was added, prefer the element before it: from there, the next Tab leads to the control.
  const nearby = isControl(added[0])
    ? [previousSibling, ...added, nextSibling]
    : [...added, nextSibling, previousSibling]
  // Never focus a control, such as the delete button of the next row: a second press of Enter would trigger it.
  const candidates = nearby.filter(
    node => node instanceof HTMLElement && node.isConnected && node.textContent && !isControl(node),
  )
  // Screen readers read the whole focused element. So focus a heading inside it, if possible not the screen's title.
  return [...(candidates as HTMLElement[]), parent].map(element => {
    const innerHeadings = [...element.querySelectorAll<HTMLElement>(headingSelector)]
    return innerHeadings.find(({textContent}) => textContent !== title) ?? innerHeadings[0] ?? element
  })
}
