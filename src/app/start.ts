import {glob} from '#/core/glob'
import {retryWithAlert} from '#/core/retryWithAlert'
import {getSchoolValue} from '#/core/schoolValues'
import {initialize} from '#/data/analytics'
import {fetchFirstIconFonts} from '#/device/fonts'
import {linkedApp} from '#/device/pageURL'
import {mayBeSignedIn} from '#/device/storedSignIn'
import {preloadScreen} from '#/ui/screenPreloads'
import {firstScreens} from './firstScreens'
import type {FirstScreen} from './startUp'

let firstScreen: FirstScreen | undefined
let pendingSelection: Promise<FirstScreen> | undefined

/**
 * Whether to open the platform's welcome screen immediately: nobody is signed in, and neither the build nor the page's
 * URL selects an app.
 */
const isPlainVisitor = () => glob.appIsVantilolike && !glob.metaAppID && !linkedApp && !mayBeSignedIn()

async function selectScreen() {
  // Loads the code of the home screen while the app is being selected.
  if (mayBeSignedIn()) {
    void firstScreens.root.fetch(false)
    void fetchFirstIconFonts()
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
export function start() {
  if (pendingSelection) return pendingSelection
  initialize()
  // Loading the screen's code also starts loading the buildings' feed.
  if (getSchoolValue('buildings url')) preloadScreen('buildings')
  // The welcome screen works without the backend's code, which is larger than the screen itself.
  if (isPlainVisitor()) firstScreen = 'vantiloWelcome'
  pendingSelection = firstScreen ? Promise.resolve(firstScreen) : selectScreen()
  return pendingSelection
}

/** The first screen, or undefined while it isn't known. */
export const getFirstScreen = () => firstScreen

/** Loads code that the first screen of a visitor doesn't need, and the screens that open from there. */
export async function preloadNextScreens() {
  preloadScreen('vantiloLogin')
  preloadScreen('vantiloJoin')
  void fetchFirstIconFonts()
  try {
    const {watchSignIn} = await import('./startUp')
    watchSignIn()
  } catch {
    setTimeout(preloadNextScreens, 10_000)
  }
}
