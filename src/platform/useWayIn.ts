import {Database} from '#/services/Database'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {enterHome} from '#/ui/enterHome'
import {save} from '#/ui/save'
import {prepareScreen} from '#/ui/screenCode'
import {useBusy} from '#/ui/useBusy'
import {useNavigation} from '#/ui/useNavigation'
import {useSteady} from '#/ui/useSteady'

type App = {
  key: string
  locked?: boolean
  /** The edition that comes with it. */
  metaAppID?: string
}

const enter = async ({metaAppID, ...app}: App, isWanted: () => boolean) => {
  const metaApp = metaAppID ? await Database.fetchMetaApp(metaAppID) : undefined
  const screen = await Util.determineScreenWhenJoiningAppAsync(app.key, app, isWanted)
  if (screen && metaApp !== undefined) Rex.setMetaApp(metaApp)
  return {screen}
}

/**
 * Leads into apps: members to the home screen, others to the front door, which opens above this screen or in its place.
 * Until then the person stays in their app, further taps are not heard, and whoever has left the screen is left alone.
 */
export function useWayIn(how: 'push' | 'replace', fullName?: string, onFailed?: () => void) {
  const navigation = useNavigation()
  const opening = useBusy(async (app: App) => {
    // The screen that most likely opens next.
    prepareScreen(Rex.getLoginStatus() ? 'root' : 'welcome')
    const found = await save(enter(app, navigation.isFocused), {
      sentence: "We couldn't open that app. Please try again.",
      undo: onFailed,
    })
    const {screen} = found || {}
    if (screen === 'root') enterHome(navigation, {fullName})
    else if (screen) navigation[how](screen, {fullName})
  })
  return {open: useSteady(opening.run), isOpening: opening.isBusy}
}
