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
import {communityWord, type NewApp, requestFor} from './newApp'
import {replaceStartWithDirectory} from './replaceStartWithDirectory'

const primaryColor = Glob.get('primaryColor')

/** Creates the new app. This continues even if the user leaves the screen. */
export function useCreateApp(type: CommunityType) {
  const navigation = useNavigation()
  const [texts, setTexts] = useState<{loadingMessage?: string; finishedMessage?: string}>({})
  const [error, setError] = useState('')
  const [appID, setAppID] = useState('')

  const creation = useBusy(async (app: NewApp) => {
    const request = requestFor(app, type, primaryColor)
    const {name, description} = request
    setTexts({})
    setError('')
    Analytics.logEvent('touch_vantiloCreateDetails_buildApp', request)

    // The loading message is shown while the app is being created, so it is requested first. If that fails, the app is
    // created anyway.
    const textRequest = Database.generateAppCreationLoadingMessageFromDescription(
      name,
      description,
      communityWord(type),
    )
    const newTexts = await textRequest.catch(() => null)
    if (newTexts?.success) setTexts(newTexts)

    const outcome = await outcomeOf(Database.vantiloCreateNewApp(request))
    const newApp = outcome.isDone ? outcome.reply : undefined
    if (!newApp?.appID) {
      return setError(
        (outcome.isDone ? undefined : outcome.message) ||
          "Sorry, we weren't able to build your app 😔\nPlease try again.",
      )
    }
    Analytics.logEvent('action_vantiloCreateDetails_buildAppComplete', {appID: newApp.appID})
    // An edition's directory shows only the apps that the edition lists. So read the edition again, since it now
    // includes the new app.
    await Database.fetchMetaApp().then(Rex.setMetaApp, () => {})
    // Makes the back button lead from the new app to the directory.
    replaceStartWithDirectory(navigation)
    setAppID(newApp.appID)
    void sendCreationLog(creationLog(newApp.appID, app, type.key, primaryColor))
  })
  return {
    createApp: creation.run,
    isCreating: creation.isBusy,
    loadingText: texts.loadingMessage ?? '',
    finishedText: texts.finishedMessage || "But it's not public yet. Join your app to add content and publish it.",
    error,
    appID,
  }
}

/** Records the answers for the platform's team. The creator needn't know if that fails, so errors are ignored. */
async function sendCreationLog(answers: string[]) {
  try {
    await Util.fillDynamicForm(appCreationLogForm, answers)
  } catch {}
}
