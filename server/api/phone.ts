import {type Records, RefusedError, read} from '../records.ts'
import {textIn} from './body.ts'
import type {Endpoints, ServerContext} from './contract.ts'
import {safeName, senderName} from './emails.ts'
import {beginning} from './inbox.ts'
import {appNamesOf, mustBeStaff, mustHavePrivilege} from './privileges.ts'

const maxTextLength = 280

/**
 * The phone credits that remain after a message to this many numbers, or null if there aren't enough. Each number costs
 * one credit, even if it gets both a text and a call.
 */
export function creditsAfter(records: Records, appID: string, phoneCount: number) {
  const credits = read<number>(records, `/apps/${appID}/textsAndCalls/currentCredits`) ?? 0
  return phoneCount <= credits ? credits - phoneCount : null
}

type Numbers = {toText: string[]; toCall: string[]}

/** Sends texts and calls. Only texts contain the link, since nobody wants to hear one read out. */
export function sendToPhones(
  context: ServerContext,
  appID: string,
  sender: string,
  message: string,
  numbers: Numbers,
  link = '',
) {
  const {records, send} = context
  const {full, nickname} = appNamesOf(records, appID)
  const written = shorten(link ? `${message}\n\n${link}` : message)
  const text = `From ${safeName(nickname || full || 'your app')}:\n${written}\n\n(Automated, don't reply)`
  const author = `${senderName(records, appID, sender)} at ${safeName(full || 'your app')}`
  const spoken = `This message was sent by ${author}.\n${shorten(message)}`
  for (const to of numbers.toText) send({kind: 'text', to, text})
  for (const to of numbers.toCall) send({kind: 'call', to, text: spoken})
}

const shorten = (message: string) =>
  message.length > maxTextLength ? `${beginning(message, maxTextLength)}...` : message

export const phone = {
  'send-text-messages-and-phone-calls'(call) {
    const {records, body, appID} = call
    mustHavePrivilege(call, 'TextAndCall')
    const message = textIn(call, 'message')
    // A number that is listed twice gets the message twice, and costs two credits. The app has shown the sender this
    // price.
    const phoneNumbers = textIn(call, 'commaSeparatedPhoneNumbers')
      .split(',')
      .map(number => number.trim())
      .filter(Boolean)
    if (phoneNumbers.length === 0) throw new RefusedError('There is no number to send this to.')
    if (!body.shouldText && !body.shouldCall) throw new RefusedError('Choose a text, a call or both.')
    const credits = creditsAfter(records, appID, phoneNumbers.length)
    if (credits === null) throw new RefusedError('There are not enough phone credits for that.')

    const path = `/apps/${appID}/textsAndCalls`
    records.update({
      [`${path}/currentCredits`]: credits,
      [`${path}/savedPhoneNumbers`]: phoneNumbers,
      [`${path}/history/${records.newKey()}`]: {timestamp: call.now().toISOString(), message, phoneNumbers},
    })
    const toText = body.shouldText ? phoneNumbers : []
    sendToPhones(call, appID, call.caller.uid, message, {toText, toCall: body.shouldCall ? phoneNumbers : []})
  },

  'update-phone-credits'(call) {
    mustBeStaff(call)
    const {credits} = call.body
    if (typeof credits !== 'number' || !Number.isInteger(credits) || credits < 0) {
      throw new RefusedError('Phone credits are a whole number.')
    }
    call.records.update({[`/apps/${call.appID}/textsAndCalls/currentCredits`]: credits})
  },

  'create-checkout-session-to-buy-phone-credits': () => ({
    success: false,
    message: 'Phone credits can’t be bought here. Please ask our staff.',
  }),
} satisfies Endpoints
