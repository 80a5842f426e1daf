/**
 * Number of the current history entry. The entry on which the user opened the site is 0. The browser keeps the numbers
 * when the page is reloaded.
 */
const readEntryNumber = (): number => history.state?.entry ?? 0

let current = readEntryNumber()
/** The entry to which the browser is moving. Equal to `current` if it isn't moving. */
let target = current
/** The last entry that Forward can reach. */
let lastEntry = current
/** Length of the history after the last move. If it is longer now, embedded pages have added entries of their own. */
let knownLength = history.length

export const initialEntry = current

// After a reload, lists start at their top. Otherwise, some browsers would apply the scroll position from before the
// reload to a different list.
history.scrollRestoration = 'manual'

/** Call this when a new screen opens: then Forward has nothing to open any more. */
export function forgetForwardEntries() {
  lastEntry = Math.min(lastEntry, target)
}

/** Call this after the browser has moved. Returns by how many entries the user went forward (positive) or back. */
export function trackMove() {
  const previous = target
  current = target = readEntryNumber()
  lastEntry = Math.max(lastEntry, current)
  knownLength = history.length
  return current - previous
}

/**
 * Moves the browser to an entry, and adds missing entries. Does nothing while the browser is already moving: call this
 * again afterwards.
 */
export function goToOrAddEntry(entry: number) {
  if (target !== current) return
  target = Math.min(entry, lastEntry)
  if (target !== current) return travel(target - current)
  // Browsers skip entries that a page adds before the user's first click or key press.
  if (!navigator.userActivation.hasBeenActive) return
  while (current < entry) {
    history.pushState({entry: ++current}, '')
    knownLength = history.length
  }
  target = lastEntry = current
}

/**
 * Removes the history entries of an embedded page that was closed. Otherwise, Back would still step through the links
 * that the user opened there. Works only in browsers that can tell the entries of embedded pages from those of this
 * site.
 *
 * The browser goes back by one entry of this site. If the current screen is still open, the next call of
 * `goToOrAddEntry` adds its entry again, and the browser deletes all entries after it.
 */
export function removeIframeHistory() {
  if (history.length === knownLength || current === 0 || target !== current || !('navigation' in window)) return
  lastEntry = current - 1
  goToOrAddEntry(current)
}

/** Whether the next step back stays on this site. */
export const canGoBackOnSite = () => current > 0

function travel(steps: number) {
  // Embedded pages add entries, too. Only newer browsers can tell these from the entries of this site.
  if (!('navigation' in window)) return history.go(steps)
  const {currentEntry} = navigation
  const entry = currentEntry && navigation.entries()[currentEntry.index + steps]
  if (entry) navigation.traverseTo(entry.key).committed?.catch(() => {})
}
