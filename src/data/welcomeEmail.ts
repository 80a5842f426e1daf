import {getDatabaseAppID} from '#/core/currentApp'
import {glob} from '#/core/glob'
import {apiAct} from './cloud'

/** The new member, with the answers to the app's own questions under their keys. */
type WelcomeEmail = {
  organizationName?: string
  firstName?: string
  lastName?: string
  email?: string
  year?: string
  type?: string
  isOwner?: boolean
  createdAtTimestamp?: string
  appDescription?: string
  [question: string]: unknown
}

export async function triggerWelcomeEmail(fields: WelcomeEmail) {
  const isUnbranded = glob.appIDsToRemoveVantiloEmailBranding.includes(getDatabaseAppID())
  if (glob.appIsDevelopmentMode || isUnbranded) return
  await apiAct('send-welcome-email', {...fields, appIsWithinVantilo: glob.appIsVantilolike}, null)
}
