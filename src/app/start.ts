import {getLoginStatus, setLoginStatus} from '#/core/session'
import {initialize} from '#/data/analytics'
import {fetchToken, onAuthStateChanged, onSignedOut} from '#/data/signIn'
import {reloadAsync} from '#/device/updates'
import {firstScreens} from './firstScreens'
import {type FirstScreen, startUp} from './startUp'

let chosen: FirstScreen | undefined
let choosing: Promise<FirstScreen> | undefined

/** What is open belongs to nobody any more once the sign-in was ended elsewhere. */
function startOver() {
  if (!getLoginStatus()) return
  setLoginStatus(false)
  reloadAsync().catch(() => {})
}

async function choose() {
  initialize()
  onSignedOut(startOver)
  onAuthStateChanged().then(signedIn => {
    if (!signedIn) return
    // A member's home screen comes while the app is being chosen.
    firstScreens.root.fetch()
    fetchToken().catch(() => {})
  })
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
