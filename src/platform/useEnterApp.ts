import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {enterHome} from '#/ui/enterHome'
import {save} from '#/ui/save'
import {preloadScreen} from '#/ui/screenPreloads'
import {useBusy} from '#/ui/useBusy'
import {useNavigation} from '#/ui/useNavigation'
import {useStableCallback} from '#/ui/useStableCallback'

type App = {
  key: string
  locked?: boolean
  /** The edition to switch to together with the app. */
  metaAppID?: string
}

/**
 * Loads an app, makes it the current one, and resolves to its first screen. If `isWanted` returns false when the app
 * has loaded, the current app stays the same, and there is no screen.
 */
const enter = async ({metaAppID, ...app}: App, isWanted: () => boolean) => {
  const metaApp = metaAppID ? await Database.fetchMetaApp(metaAppID) : undefined
  const screen = await Util.determineScreenWhenJoiningAppAsync(app.key, app, isWanted)
  if (screen && metaApp !== undefined) Rex.setMetaApp(metaApp)
  return {screen}
}

/**
 * Opens an app. Members get its home screen, others its welcome or passcode screen. The current app changes only when
 * the new app has loaded. Until then, further taps are ignored. If the user leaves the screen meanwhile, nothing opens.
 * @param method whether the welcome or passcode screen is pushed above the current screen, or replaces it.
 * @param fullName the user's name, if it was already entered. It is passed on to the new screen.
 */
export function useEnterApp(method: 'push' | 'replace', fullName?: string, onFailure?: () => void) {
  const navigation = useNavigation()
  const opening = useBusy(async (app: App) => {
    // Preloads the screen that most likely opens next.
    preloadScreen(Rex.getLoginStatus() ? 'root' : 'welcome')
    const destination = await save(enter(app, navigation.isFocused), {
      errorMessage: "We couldn't open that app. Please try again.",
      undo: onFailure,
    })
    const {screen} = destination || {}
    if (screen === 'root') enterHome(navigation, {fullName})
    else if (screen) navigation[method](screen, {fullName})
  })
  return {open: useStableCallback(opening.run), isOpening: opening.isBusy}
}
