import {useState} from 'react'
import type {CommunityType} from '#/core/communityTypes'
import {outcomeOf} from '#/core/outcomes'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {useBusy} from '#/ui/useBusy'
import {useNavigation} from '#/ui/useNavigation'
import {appCreationLogForm, creationLog} from './creationLog'
import {type NewApp, requestFor, wordFor} from './newApp'
import {putDirectoryBelow} from './putDirectoryBelow'

const primaryColor = Glob.get('primaryColor')

/** Builds the described app. This continues even if the user leaves the screen. */
export function useBuild(type: CommunityType) {
  const navigation = useNavigation()
  const [words, setWords] = useState<{loadingMessage?: string; finishedMessage?: string}>({})
  const [error, setError] = useState('')
  const [appID, setAppID] = useState('')

  const building = useBusy(async (app: NewApp) => {
    const request = requestFor(app, type, primaryColor)
    const {name, description} = request
    setWords({})
    setError('')
    Analytics.logEvent('touch_vantiloCreateDetails_buildApp', request)

    // These texts are only shown during the wait. If they can't be generated, the app is built all the same.
    const writing = Database.generateAppCreationLoadingMessageFromDescription(name, description, wordFor(type))
    const written = await writing.catch(() => null)
    if (written?.success) setWords(written)

    const outcome = await outcomeOf(Database.vantiloCreateNewApp(request))
    const made = outcome.isDone ? outcome.reply : undefined
    if (!made?.appID) {
      return setError(
        (outcome.isDone ? undefined : outcome.message) ||
          "Sorry, we weren't able to build your app 😔\nPlease try again.",
      )
    }
    Analytics.logEvent('action_vantiloCreateDetails_buildAppComplete', {appID: made.appID})
    // The directory shows only apps that the edition lists, so read the edition again to include the new app.
    await Database.fetchMetaApp().then(Rex.setMetaApp, () => {})
    putDirectoryBelow(navigation)
    setAppID(made.appID)
    void log(creationLog(made.appID, app, type.key, primaryColor))
  })
  return {
    build: building.run,
    isBuilding: building.isBusy,
    loadingText: words.loadingMessage ?? '',
    finishedText: words.finishedMessage || "But it's not public yet. Join your app to add content and publish it.",
    error,
    appID,
  }
}

/** Logs the answers for the platform's team. Failures don't concern the creator, so they are ignored. */
async function log(answers: string[]) {
  try {
    await Util.fillDynamicForm(appCreationLogForm, answers)
  } catch {}
}
