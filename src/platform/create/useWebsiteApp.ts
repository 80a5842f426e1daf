/*
 * Runs the creation of an app from a website and turns its stages into state that a screen can
 * show. A run first asks the server for texts about the website, and goes on to request the app
 * only if that succeeds. Meanwhile a timer moves the ring and a timeout extends the loading text.
 * Both depend on the busy state of the run.
 */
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

const failure = (what: string) =>
  `Sorry, Vantilo AI wasn't able to ${what} 😔\nDouble-check your URL or consider trying a different website.`

/** The server doesn't report any progress, so the ring advances slowly. It reaches 100 only when the app is ready. */
function advance(progress: number) {
  // A step that would reach 100 is dropped: at 97, a step of 5 gives 102, so the ring stays at 97,
  // while a later step of 2 still moves it to 99.
  const next = progress + 1 + Util.randomInt(8)
  return next < 100 ? next : progress
}

/** Creates an app from a website, and returns the progress. */
export function useWebsiteApp() {
  const [messages, setMessages] = useState<typeof defaults>()
  const [progress, setProgress] = useState(0)
  const [error, setError] = useState('')
  const [appID, setAppID] = useState('')

  // Ends a failed run. The ring goes back to 0, so that the next attempt doesn't start with the
  // progress of this one.
  const stop = (reason: string) => {
    setProgress(0)
    setError(reason)
  }

  const {isBusy: isLoading, run: make} = useBusy(async (website: string) => {
    Analytics.logEvent('touch_vantiloCreateFromWebsite_makeApp', {website})
    setMessages(undefined)
    setError('')

    const read = await Database.generateAppCreationLoadingMessageFromWebsite(website).catch(() => null)
    if (!read?.success) {
      Analytics.logEvent('error_vantiloCreateFromWebsite_websiteUnreadable', {website})
      return stop(failure('read your website'))
    }
    setMessages({
      loadingMessage: read.loadingMessage || defaults.loadingMessage,
      stillLoadingMessage: read.stillLoadingMessage || defaults.stillLoadingMessage,
      finishedMessage: read.finishedMessage || defaults.finishedMessage,
    })

    const outcome = await outcomeOf(Database.vantiloCreateNewAppFromWebsiteWithAI(website))
    // Endings other than a refusal bring their own message, since advice about the URL wouldn't
    // fit them. After a refusal, `made` stays undefined and the next check shows the general text.
    if (!outcome.isDone && outcome.ending !== 'refused') return stop(outcome.message ?? '')
    const made = outcome.isDone ? outcome.reply : undefined
    if (!made?.appID) return stop(failure('build your app'))
    Analytics.logEvent('action_vantiloCreateFromWebsite_appBuilt', {website, appID: made.appID})
    setProgress(100)
    // Shows the full ring for a moment.
    await sleep(1000)
    // Set last, so that the ID appears only after the ring was full for a second.
    setAppID(made.appID)
  })

  // The timer gets the function `advance` itself, which receives the latest progress, so the
  // effect needn't restart after each step. Two minutes of waiting allow 25 steps.
  useEffect(() => {
    if (!isLoading) return
    const ticking = setInterval(() => setProgress(advance), 4800)
    return () => clearInterval(ticking)
  }, [isLoading])
  // The condition holds only once the texts have arrived, so the time for reading the website
  // isn't part of the 25 seconds.
  const takesLong = useTimedOut(isLoading && messages, 25_000)

  const {loadingMessage = '', stillLoadingMessage, finishedMessage} = messages ?? {}
  return {
    make,
    isLoading,
    progress,
    error,
    appID,
    loadingText: takesLong ? `${loadingMessage}\n\n${stillLoadingMessage}` : loadingMessage,
    finishedText: finishedMessage,
  }
}
