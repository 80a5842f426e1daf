import {initialize} from '#/data/analytics'
import {onAuthStateChanged} from '#/data/signIn'
import {firstScreens} from './firstScreens'
import {type FirstScreen, startUp} from './startUp'

let chosen: FirstScreen | undefined
let choosing: Promise<FirstScreen> | undefined

async function choose() {
  initialize()
  // A member's home screen comes while the app is being chosen.
  onAuthStateChanged().then(signedIn => (signedIn ? firstScreens.root.fetch() : undefined))
  const screen = await startUp()
  const first = firstScreens[screen]
  // The splash stays until there is something to draw.
  if ('fetch' in first) await first.fetch()
  chosen = screen
  return screen
}

/** Chooses the first screen, once in the life of the program. */
export function start() {
  choosing ??= choose()
  return choosing
}

/** The first screen, when it is known already. */
export const chosenScreen = () => chosen
