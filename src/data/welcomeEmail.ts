import {getDatabaseAppID} from '#/core/currentApp'
import type {FieldsOf} from '#/core/endpoints'
import {glob} from '#/core/glob'
import {apiAct} from './cloud'

/** `fields`: the new member's data, with the answers to the app's own sign-up questions under their keys. */
export async function triggerWelcomeEmail(fields: FieldsOf<'send-welcome-email'>) {
  const isUnbranded = glob.appIDsToRemoveVantiloEmailBranding.includes(getDatabaseAppID())
  if (glob.appIsDevelopmentMode || isUnbranded) return
  await apiAct('send-welcome-email', {...fields, appIsWithinVantilo: glob.appIsVantilolike}, null)
}
