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

const enter = async ({metaAppID, ...app}: App, isWanted: () => boolean) => {
  const metaApp = metaAppID ? await Database.fetchMetaApp(metaAppID) : undefined
  const screen = await Util.determineScreenWhenJoiningAppAsync(app.key, app, isWanted)
  if (screen && metaApp !== undefined) Rex.setMetaApp(metaApp)
  return {screen}
}

/**
 * Opens an app: members get its home screen, others its first screen for joining, pushed above this screen or replacing
 * it (`how`). The current app changes only once that screen is known. Taps are ignored until then, and nothing opens if
 * the user has left this screen.
 */
export function useEnterApp(how: 'push' | 'replace', fullName?: string, onFailed?: () => void) {
  const navigation = useNavigation()
  const opening = useBusy(async (app: App) => {
    // Preloads the screen that most likely opens next.
    preloadScreen(Rex.getLoginStatus() ? 'root' : 'welcome')
    const found = await save(enter(app, navigation.isFocused), {
      sentence: "We couldn't open that app. Please try again.",
      undo: onFailed,
    })
    const {screen} = found || {}
    if (screen === 'root') enterHome(navigation, {fullName})
    else if (screen) navigation[how](screen, {fullName})
  })
  return {open: useStableCallback(opening.run), isOpening: opening.isBusy}
}
