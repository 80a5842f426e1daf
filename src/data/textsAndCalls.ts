import {apiAct} from './cloud'
import {inApp} from './paths'
import {live} from './records'
import {userIsSuperAdmin} from './staff'

/** One credit pays for a message to one phone number, even if it is sent both as a text and as a call. */
export type TextsAndCalls = {
  currentCredits?: number
  history?: Record<string, {timestamp?: string; message?: string; phoneNumbers?: string[]}>
  savedPhoneNumbers?: string[]
}

export const [subscribeToTextsAndCalls, unsubscribeFromTextsAndCalls] = live<TextsAndCalls>(() =>
  inApp('textsAndCalls'),
)

export const sendTextsAndCalls = (
  phoneNumbers: string[] | null | undefined,
  message: string,
  shouldText: boolean,
  shouldCall: boolean,
  draftName: string,
) =>
  apiAct(
    'send-text-messages-and-phone-calls',
    {commaSeparatedPhoneNumbers: (phoneNumbers ?? []).join(','), message, shouldText, shouldCall},
    draftName,
  )

/** For platform staff. Rejects for others, without sending a request. */
export const superAdminUpdatePhoneCredits = (credits: number) =>
  userIsSuperAdmin() ? apiAct('update-phone-credits', {credits}, {last: 'phone credits'}) : Promise.reject()

export const createStripeCheckoutSessionToBuyPhoneCredits = (credits = 1000) =>
  apiAct('create-checkout-session-to-buy-phone-credits', {credits}, null)
