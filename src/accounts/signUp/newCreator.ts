import {Glob} from '#/services/Glob'
import {build} from '#build/build'
import type {Services} from '../services'

type Creator = {firstName?: string; organization?: string}

/**
 * Stores the signed-in member as the creator of the app. Resolves to false if that fails; the next login then tries
 * again.
 */
export function setSelfAsAppCreator({Analytics, Database}: Services) {
  Analytics.logEvent('action_signup_setSelfAsAppCreator')
  return Database.setSelfAsAppCreator().then(
    () => true,
    error => {
      console.log('Error setting self as app creator', error)
      return false
    },
  )
}

/** Schedules welcome messages for new creators, in the platform's own build only. */
export async function scheduleWelcomeMessages({firstName, organization}: Creator, {Database, Firebase}: Services) {
  if (!Glob.get('appIsVantilo') || Database.userIsSuperAdmin()) return
  try {
    for (const {delay, title, body, chatEnabled, leadsToTutorials} of build.creatorLetters) {
      const {success, message} = await Database.schedulePushNotification(
        {
          title,
          body: body(firstName || 'there', organization || 'your organization'),
          chatEnabled,
          ...(leadsToTutorials && {url: build.tutorialsURL}),
          audience: {users: [Firebase.getUserID() ?? '']},
        },
        new Date(Date.now() + delay).toISOString(),
        // The sender: the staff member who answers creators' questions.
        Glob.get('jorekDulmerUserID'),
        // No `replacedEventID` and no `draftName`, since the message is new and wasn't written by the user.
        undefined,
        null,
      )
      if (success === false) throw new Error(message)
    }
  } catch (error) {
    console.log('Error scheduling the welcome messages', error)
  }
}
