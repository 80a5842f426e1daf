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
 * Makes an app the current one, and resolves to its first screen. Resolves to no screen if `isWanted` returns false by
 * then.
 */
const enter = async ({metaAppID, ...app}: App, isWanted: () => boolean) => {
  const metaApp = metaAppID ? await Database.fetchMetaApp(metaAppID) : undefined
  const screen = await Util.determineScreenWhenJoiningAppAsync(app.key, app, isWanted)
  if (screen && metaApp !== undefined) Rex.setMetaApp(metaApp)
  return {screen}
}

/**
 * Opens an app. Members get its home screen, others its first screen for joining. That screen is pushed above this one,
 * or replaces it. The current app changes only once the new screen is known. Until then, taps are ignored. Nothing
 * opens if the user has left this screen meanwhile.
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
