/** Number of the current history entry. The entry on which the user opened the site is 0. Survives a reload. */
const numberHere = (): number => history.state?.entry ?? 0

let here = numberHere()
/** The entry to which the browser is moving. Equal to `here` if it isn't moving. */
let goal = here
/** The last entry that Forward can reach. */
let last = here
/** Length of the history after the last move. Embedded pages add entries of their own. */
let length = history.length

export const startedAt = here

// After a reload, some browsers would apply the scroll position of the last list to the first one.
history.scrollRestoration = 'manual'

/** Call this when a new screen opens: then Forward has nothing to open any more. */
export function forgetForward() {
  last = Math.min(last, goal)
}

/** Call this after the browser has moved. Returns by how many entries the user went forward (positive) or back. */
export function readMove() {
  const from = goal
  here = goal = numberHere()
  last = Math.max(last, here)
  length = history.length
  return here - from
}

/**
 * Moves the browser to an entry, and adds missing entries. Does nothing while the browser is already moving: call this
 * again afterwards.
 */
export function goTo(entry: number) {
  if (goal !== here) return
  goal = Math.min(entry, last)
  if (goal !== here) return travel(goal - here)
  // Browsers skip entries that a page adds before the user's first click or key press.
  if (!navigator.userActivation.hasBeenActive) return
  while (here < entry) {
    history.pushState({entry: ++here}, '')
    length = history.length
  }
  goal = last = here
}

/**
 * Removes the history entries of an embedded page that was closed. Otherwise, Back would still step through the links
 * that the user opened there. This goes back below these entries and adds the current one again. Works only in browsers
 * that can tell whose entries they are.
 */
export function forgetFrame() {
  if (history.length === length || here === 0 || goal !== here || !('navigation' in window)) return
  last = here - 1
  goTo(here)
}

/** Whether the next step back stays on this site. */
export const hasMoreBelow = () => here > 0

function travel(steps: number) {
  if (!('navigation' in window)) return history.go(steps)
  // Embedded pages add entries, too. Only newer browsers can tell them apart.
  const {currentEntry} = navigation
  const place = currentEntry && navigation.entries()[currentEntry.index + steps]
  if (place) navigation.traverseTo(place.key).committed?.catch(() => {})
}
