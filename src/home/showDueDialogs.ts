import {fullName} from '#/core/names'
import type {AppMetadata, Member, Tasks} from '#/core/records'
import type {Navigation} from '#/core/routes'
import {tutorialPercent, tutorialTasksLeft} from '#/core/tutorialProgress'
import {pageOrigin} from '#/device/pageURL'
import {Analytics} from '#/services/Analytics'
import {Database} from '#/services/Database'
import {Firebase} from '#/services/Firebase'
import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {School} from '#/services/School'
import {Util} from '#/services/Util'
import type {AlertContent} from '#/ui/AlertModal'
import {askForGroups} from '#/ui/enterHome'
import {editionIDs} from '#builds/catalogue'
import {isReadyToPublish, needsTutorialReminder} from './creatorTutorial'
import {rememberCurrentApp} from './rememberCurrentApp'

type Context = {
  navigation: Navigation
  showDialog: (alert: AlertContent) => void
  /** Opens the editing mode. Missing if this member may not arrange the home screen. */
  customize?: () => void
  showTutorial: () => void
  /** A promise, because it is requested before the member's record has loaded. */
  app: Promise<AppMetadata | null>
}

/** Shows the dialogs that are due for this member. If there are several, the last one replaces the others. */
export async function showDueDialogs(member: Member, context: Context) {
  const isSameApp = rememberCurrentApp()
  const [tasks, app] = await Promise.all([Database.fetchTasks(), context.app])
  if (!isSameApp()) return
  const {todo, done} = tasks ?? {}
  const visits = member.analytics?.sessionCount

  if (visits === 2 && context.customize && !done?.customizeHomeScreen) suggestCustomizing(context)
  // Asking for groups closes all other screens. If a link or a message has opened one, this waits for the next visit.
  if (todo?.registerForGroups && context.navigation.isFocused()) {
    Database.removeTask('registerForGroups').catch(() => {})
    return askForGroups(context.navigation)
  }
  if (app && app.creator === Firebase.getUserID()) await encourageCreator(member, app, done, context)
  if (visits === 6 && (await Util.mayAskForAppStoreReview()) && isSameApp()) askForFeedback(context)
}

function suggestCustomizing({showDialog, customize}: Context) {
  Analytics.logEvent('action_root_showCustomizeHomeScreenInstructions')
  showDialog({
    title: 'Did you know? 💡',
    message:
      "You can customize your app's home screen by pressing down on any portal icon for 2 seconds. It's just like how you rearrange the apps on your Android phone.",
    cancel: {text: 'Got it, thanks.'},
    confirm: {text: 'Customize now! ✨', onPress: customize},
  })
}

async function encourageCreator(
  member: Member,
  app: AppMetadata,
  done: Tasks['done'],
  {navigation, showDialog, showTutorial}: Context,
) {
  if (Glob.get('appIsVantilo') && !Glob.get('appIsDevelopmentMode') && !Glob.get('isDevelopmentClient')) {
    // Only in the platform's own build (`appIsVantilo`): Smartlook records the screen, so that the platform's
    // developers can watch how creators use the program.
    Analytics.initializeSmartlook(member.email, fullName(member))
  }

  const percentDone = tutorialPercent(tutorialTasksLeft(done).length)
  Analytics.setUserProperties({appCreationPercentDone: percentDone})
  if (!needsTutorialReminder(done)) return
  Analytics.logEvent('action_root_showTutorialBanner', {percentDone, ...(done && {tasksDone: Object.keys(done)})})
  showTutorial()

  // An app with a build of its own is already published.
  if (School.isAppInOwnBuild() || !isReadyToPublish(done, app.public)) return
  const isSameApp = rememberCurrentApp()
  if ((await Database.fetchIsPublishingDisabled(editionIDs)) || !isSameApp()) return
  const site = Glob.get('webURL')
  showDialog({
    title: 'Ready to publish?',
    message: `Your app is ${percentDone}% done! 🙌\n\nTo make ${Rex.getConfig()?.names?.full} discoverable and shareable, log into Vantilo's web platform and publish it (${site.replace(/^https?:\/\//, '')})`,
    confirm: {
      text: 'Publish 🚀',
      onPress: () => {
        Analytics.logEvent('touch_root_alertModalPublish_publish')
        // In a browser, the creator is already on the web platform.
        if (pageOrigin) navigation.push('publish')
        else Util.openURL(Util.webURL())
      },
    },
    cancel: {text: 'Not Yet', onPress: () => Analytics.logEvent('touch_root_alertModalPublish_cancel')},
    disableOutsideTouch: true,
  })
}

function askForFeedback({showDialog, navigation}: Context) {
  Analytics.logEvent('action_root_showAskForFeedbackAlert')
  showDialog({
    title: 'Welcome back again 👋',
    message: 'Have you been liking this app?',
    confirm: {
      text: 'I like it! 🤩',
      onPress: () => {
        Analytics.logEvent('touch_root_askForFeedbackAlertButtonLike')
        showDialog({
          title: "That's great to hear!",
          message: 'Would you mind taking 5 seconds to leave a review on Google Play? 🙂',
          confirm: {
            text: 'Leave Review',
            onPress: () => {
              Analytics.logEvent('touch_root_askForFeedbackAlertButtonLeaveReview')
              Util.requestAppStoreReviewIfNeverRequested()
            },
          },
        })
      },
    },
    cancel: {
      text: 'I have feedback 😕',
      onPress: () => {
        Analytics.logEvent('touch_root_askForFeedbackAlertButtonFeedback')
        navigation.push('dynamicForm', {navName: 'SuggestionBox', isGlobalForm: true})
      },
    },
  })
}
