/** The page numbers its entries in the browser's history: at 0 somebody came in. They outlive a reload. */
const numberHere = (): number => history.state?.entry ?? 0

let here = numberHere()
/** Elsewhere only while the browser is on its way there. */
let goal = here
/** The furthest that Forward leads. */
let last = here

export const startedAt = here

// After a reload, some browsers would give the first list that opens the place of the last one.
history.scrollRestoration = 'manual'

/** Nothing lies ahead of a new screen. */
export function forgetForward() {
  last = Math.min(last, goal)
}

/** After the browser has moved: how many entries the person went forward, or back when below 0. */
export function readMove() {
  const from = goal
  here = goal = numberHere()
  last = Math.max(last, here)
  return here - from
}

/** Brings the browser to an entry, which is made if need be. While it moves it can't be told: call again afterwards. */
export function goTo(entry: number) {
  if (goal !== here) return
  goal = Math.min(entry, last)
  if (goal !== here) return travel(goal - here)
  // Browsers pass over entries that a page made before anybody touched it.
  if (!navigator.userActivation.hasBeenActive) return
  while (here < entry) history.pushState({entry: ++here}, '')
  goal = last = here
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
