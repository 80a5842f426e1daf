import {controls} from './controls.web'
import {covering, giveBack, headings, rest} from './focus.web'

/** A screen, or a panel over it: what had the focus there last, and its title, which says nothing new. */
type Layer = {
  last?: Element
  title?: string | null
  /** The places to try when that is gone, kept while something else still covers them. */
  left: HTMLElement[]
}

/**
 * When the focused element is removed from its screen or panel, moves the focus to what stands in its place now:
 * otherwise keys and screen readers would start at the top.
 */
export function keepPlace() {
  /** By panel, the newest last. */
  const layers = new Map<Element | null, Layer>()
  document.addEventListener('focusin', ({target}) => {
    if (!(target instanceof Element)) return
    const panel = target.closest(covering)
    const title = target.matches(headings) ? null : target.closest('.screen')?.querySelector('h1')?.textContent
    layers.delete(panel)
    layers.set(panel, {last: target, title, left: []})
  })
  new MutationObserver(changes => {
    for (const [panel, layer] of layers) {
      // Panels give the focus back on their own.
      if (panel && !panel.isConnected) layers.delete(panel)
      else if (layer.last && !layer.last.isConnected) {
        layer.left = placesOf(layer.last, changes, layer.title).filter(place => place.closest(covering) === panel)
        layer.last = undefined
      }
    }
    if (document.activeElement !== document.body) return
    // A button loses the focus while it is busy.
    const latest = [...layers.values()].at(-1)?.last
    const isBack = changes.some(({target, attributeName}) => target === latest && attributeName === 'disabled')
    if (isBack) {
      // One that was pressed too early may have brought what has to be filled in first.
      const asked = cameTo(latest?.parentElement, changes).find(
        node => node instanceof HTMLElement && node.querySelector(controls),
      )
      return asked ? rest(asked as HTMLElement) : giveBack(latest)
    }
    const places = [...layers.values()].toReversed().flatMap(({left}) => left)
    const place = places.find(element => element.isConnected && !element.closest('[inert]'))
    if (place) rest(place)
  }).observe(document, {childList: true, subtree: true, attributeFilter: ['inert', 'disabled']})
}

const cameTo = (around: Node | null | undefined, changes: MutationRecord[]) =>
  changes.flatMap(({target, addedNodes}) => (target === around ? [...addedNodes] : []))

/** The elements that could take over the focus of a removed one: those in its place, then the one around it. */
function placesOf(gone: Element, changes: MutationRecord[], title?: string | null) {
  const change = changes.findLast(
    ({target, removedNodes}) => target.isConnected && [...removedNodes].some(node => node.contains(gone)),
  )
  const around = change?.target
  if (!(around instanceof HTMLElement) || !around.closest(`.screen, ${covering}`)) return []
  const came = cameTo(around, changes)
  const isControl = (node?: Node | null) => node instanceof Element && node.matches(controls)
  const {previousSibling, nextSibling} = change ?? {}
  // From what stands before a control that came, the next key leads to it.
  const places = isControl(came[0]) ? [previousSibling, ...came, nextSibling] : [...came, nextSibling, previousSibling]
  // Never on a control: who presses Enter once more would do the same to the next row.
  const beside = places.filter(
    node => node instanceof HTMLElement && node.isConnected && node.textContent && !isControl(node),
  )
  // Of a whole screen, a screen reader would read every word: a heading is enough, best one that says something new.
  return [...(beside as HTMLElement[]), around].map(place => {
    const inside = [...place.querySelectorAll<HTMLElement>(headings)]
    return inside.find(({textContent}) => textContent !== title) ?? inside[0] ?? place
  })
}
