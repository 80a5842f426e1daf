import {useEffect, useState} from 'react'
import {outcomeOf} from '#/core/outcomes'
import {sleep} from '#/core/sleep'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Util} from '#/services/Util'
import {useBusy} from '#/ui/useBusy'
import {useTimedOut} from '#/ui/useTimedOut'

const defaults = {
  loadingMessage:
    "Reading your website and building your app. Please don't refresh this page, this could take up to 2 minutes...",
  stillLoadingMessage: 'Our bots are still hard at work...',
  finishedMessage: 'We finished! Join your app now to check it out.',
}

const failureText = (task: string) =>
  `Sorry, Vantilo AI wasn't able to ${task} 😔\nDouble-check your URL or consider trying a different website.`

/**
 * The next percentage of the progress ring. The server doesn't report any progress, so the ring advances slowly by
 * itself, and reaches 100 only when the app is ready.
 */
function advance(progress: number) {
  const next = progress + 1 + Util.randomInt(8)
  return next < 100 ? next : progress
}

/** Creates an app from a website, and returns the progress. */
export function useCreateAppFromWebsite() {
  const [messages, setMessages] = useState<typeof defaults>()
  const [progress, setProgress] = useState(0)
  const [error, setError] = useState('')
  const [appID, setAppID] = useState('')

  const fail = (reason: string) => {
    setProgress(0)
    setError(reason)
  }

  const {isBusy: isLoading, run: createApp} = useBusy(async (website: string) => {
    Analytics.logEvent('touch_vantiloCreateFromWebsite_makeApp', {website})
    setMessages(undefined)
    setError('')

    const reply = await Database.generateAppCreationLoadingMessageFromWebsite(website).catch(() => null)
    if (!reply?.success) {
      Analytics.logEvent('error_vantiloCreateFromWebsite_websiteUnreadable', {website})
      return fail(failureText('read your website'))
    }
    setMessages({
      loadingMessage: reply.loadingMessage || defaults.loadingMessage,
      stillLoadingMessage: reply.stillLoadingMessage || defaults.stillLoadingMessage,
      finishedMessage: reply.finishedMessage || defaults.finishedMessage,
    })

    const outcome = await outcomeOf(Database.vantiloCreateNewAppFromWebsiteWithAI(website))
    // If there was no response, the message says whether the app may exist anyway.
    if (!outcome.isDone && outcome.ending !== 'refused') return fail(outcome.message ?? '')
    const newApp = outcome.isDone ? outcome.reply : undefined
    if (!newApp?.appID) return fail(failureText('build your app'))
    Analytics.logEvent('action_vantiloCreateFromWebsite_appBuilt', {website, appID: newApp.appID})
    setProgress(100)
    // Shows the full ring for a moment.
    await sleep(1000)
    setAppID(newApp.appID)
  })

  useEffect(() => {
    if (!isLoading) return
    const timer = setInterval(() => setProgress(advance), 4800)
    return () => clearInterval(timer)
  }, [isLoading])
  // After 25 seconds, a second text tells the user that the work continues.
  const takesLong = useTimedOut(isLoading && messages, 25_000)

  const {loadingMessage = '', stillLoadingMessage, finishedMessage} = messages ?? {}
  return {
    createApp,
    isLoading,
    progress,
    error,
    appID,
    loadingText: takesLong ? `${loadingMessage}\n\n${stillLoadingMessage}` : loadingMessage,
    finishedText: finishedMessage,
  }
}
