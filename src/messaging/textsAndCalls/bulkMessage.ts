import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'
import {palette} from '#/ui/palette'

/** A message and the phone numbers that it is sent to. */
export type Draft = {
  /** The phone numbers as entered. The next two fields are computed from it. */
  numbersText: string
  numbers: string[]
  invalidCount: number
  message: string
  shouldText: boolean
  shouldCall: boolean
}

/** Starts with the phone numbers of the last message. Only valid ones were saved. */
export function initialDraft(savedPhoneNumbers: string[] = []): Draft {
  const {textMessagingEnabled, phoneCallsEnabled} = Rex.getConfig() ?? {}
  return {
    numbersText: savedPhoneNumbers.join(', '),
    numbers: savedPhoneNumbers,
    invalidCount: 0,
    message: '',
    shouldText: Boolean(textMessagingEnabled),
    shouldCall: !textMessagingEnabled && Boolean(phoneCallsEnabled),
  }
}

export function withPhoneNumbers(draft: Draft, numbersText: string): Draft {
  const [numbers, invalidCount] = Util.parsePhoneNumberList(numbersText)
  return {...draft, numbersText, numbers, invalidCount}
}

/** Whether the message can be sent. Each phone number costs one credit, even if it gets both a text and a call. */
export const isReady = ({numbers, message, shouldText, shouldCall}: Draft, credits: number) =>
  numbers.length > 0 &&
  numbers.length <= credits &&
  message.trim() !== '' &&
  message.length <= Glob.get('maxTextMessageCharacters') &&
  (shouldText || shouldCall)

/** Style of the character counter, with a warning near the maximum length. */
export function lengthStyle({length}: string) {
  const maxLength = Glob.get('maxTextMessageCharacters')
  if (length > maxLength) return {color: Glob.get('dangerRed'), fontWeight: 'bold'} as const
  return length < maxLength - 20
    ? ({color: palette.textMuted} as const)
    : ({color: '#ebcd34', fontWeight: 'bold'} as const)
}
