/** The number of the current entry in the browser's history, from 0 where somebody came in. It outlives a reload. */
const numberHere = (): number => history.state?.entry ?? 0

let here = numberHere()
/** The entry that the browser is moving to; the same as `here` while it rests. */
let goal = here
/** The last entry that Forward can reach. */
let last = here
/** How many entries there were when this page last moved. The web pages that it shows inside add their own. */
let length = history.length

export const startedAt = here

// After a reload, some browsers would give the first list that opens the place of the last one.
history.scrollRestoration = 'manual'

/** A new screen has nothing for Forward to open. */
export function forgetForward() {
  last = Math.min(last, goal)
}

/** After the browser has moved: how many entries the person went forward, or back when below 0. */
export function readMove() {
  const from = goal
  here = goal = numberHere()
  last = Math.max(last, here)
  length = history.length
  return here - from
}

/**
 * Moves the browser to an entry, which is added if there is none. While it is moving already this does nothing: call it
 * again afterwards.
 */
export function goTo(entry: number) {
  if (goal !== here) return
  goal = Math.min(entry, last)
  if (goal !== here) return travel(goal - here)
  // Until somebody has touched the page, Back would skip the entries that it adds.
  if (!navigator.userActivation.hasBeenActive) return
  while (here < entry) {
    history.pushState({entry: ++here}, '')
    length = history.length
  }
  goal = last = here
}

/**
 * A web page that was shown inside is gone, but Back would still go through what people opened there. So this goes below
 * it and adds the current entry anew, where the browser can tell whose entries they are.
 */
export function forgetFrame() {
  if (history.length === length || here === 0 || goal !== here || !('navigation' in window)) return
  last = here - 1
  goTo(here)
}

/** Whether one more step back stays within the page. */
export const hasMoreBelow = () => here > 0

function travel(steps: number) {
  if (!('navigation' in window)) return history.go(steps)
  // Web pages shown inside this one leave entries too, which only newer browsers can tell apart.
  const {currentEntry} = navigation
  const place = currentEntry && navigation.entries()[currentEntry.index + steps]
  if (place) navigation.traverseTo(place.key).committed?.catch(() => {})
}
