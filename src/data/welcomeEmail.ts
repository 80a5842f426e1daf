import {getDatabaseAppID} from '#/core/currentApp'
import type {FieldsOf} from '#/core/endpoints'
import {glob} from '#/core/glob'
import {apiAct} from './cloud'

/**
 * Sends the welcome e-mail to a new member. `fields` contains data of the member and the app, and the answers to the
 * app's own sign-up questions.
 */
export async function triggerWelcomeEmail(fields: FieldsOf<'send-welcome-email'>) {
  // New members of the apps in this list get no welcome e-mail.
  const isExcluded = glob.appIDsToRemoveVantiloEmailBranding.includes(getDatabaseAppID())
  if (glob.appIsDevelopmentMode || isExcluded) return
  // Builds in which people choose among several apps are `appIsVantilolike`.
  await apiAct('send-welcome-email', {...fields, appIsWithinVantilo: glob.appIsVantilolike}, null)
}
