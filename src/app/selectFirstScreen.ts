import {getBuildSetting} from '#/core/buildSettings'
import {glob} from '#/core/glob'
import {retryWithAlert} from '#/core/retryWithAlert'
import {initialize as initializeAnalytics} from '#/data/analytics'
import {fetchIconFontSubsets} from '#/device/fonts'
import {linkedAppID} from '#/device/pageURL'
import {mayBeSignedIn} from '#/device/storedSignIn'
import {preloadScreen} from '#/ui/screenPreloads'
import {firstScreens} from './firstScreens'
import type {FirstScreen} from './startUp'

let firstScreen: FirstScreen | undefined
let pendingSelection: Promise<FirstScreen> | undefined

/**
 * Whether to open the platform's welcome screen immediately: nobody is signed in, and neither the build nor the page's
 * URL selects an app or an edition. Builds for many apps are `appIsVantilolike`.
 */
const isPlainVisitor = () => glob.appIsVantilolike && !glob.metaAppID && !linkedAppID && !mayBeSignedIn()

async function selectScreen() {
  // Loads the code of the home screen while the app is being selected. `false` means that users can't cancel loading,
  // since there is no screen to go back to.
  if (mayBeSignedIn()) {
    void firstScreens.root.fetch(false)
    void fetchIconFontSubsets()
  }
  const {startUp} = await retryWithAlert(() => import('./startUp'))
  const screen = await startUp()
  const first = firstScreens[screen]
  // The splash screen stays until the code of the first screen has loaded.
  if ('fetch' in first) await first.fetch(false)
  firstScreen = screen
  return screen
}

/** Selects the first screen, once per process. */
export function selectFirstScreen() {
  if (pendingSelection) return pendingSelection
  initializeAnalytics()
  // The code of the screen "Buildings" fetches the list of open buildings as soon as it has loaded.
  if (getBuildSetting('buildings url')) preloadScreen('buildings')
  // The welcome screen doesn't wait for the code that connects to the backend, which is larger than the screen itself.
  if (isPlainVisitor()) firstScreen = 'vantiloWelcome'
  pendingSelection = firstScreen ? Promise.resolve(firstScreen) : selectScreen()
  return pendingSelection
}

/** The first screen, or undefined while it isn't known. */
export const getFirstScreen = () => firstScreen

/** While the welcome screen is open, loads what it doesn't need itself: the next screens, icons, and the sign-in. */
export async function finishStartUp() {
  preloadScreen('vantiloLogin')
  preloadScreen('vantiloJoin')
  void fetchIconFontSubsets()
  try {
    const {restartOnSignOut} = await import('./startUp')
    restartOnSignOut()
  } catch {
    setTimeout(finishStartUp, 10_000)
  }
}
