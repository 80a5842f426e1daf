import {Glob} from '#/services/Glob'
import {Rex} from '#/services/Rex'
import {Util} from '#/services/Util'

/** One message, and the phones that it goes to. */
export type Draft = {
  numbersText: string
  numbers: string[]
  invalidCount: number
  message: string
  shouldText: boolean
  shouldCall: boolean
}

/** Begins with the numbers of the last message, which needn't be checked again. */
export function firstDraft(savedPhoneNumbers: string[] = []): Draft {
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

export function withNumbers(draft: Draft, numbersText: string): Draft {
  const [numbers, invalidCount] = Util.parsePhoneNumberList(numbersText)
  return {...draft, numbersText, numbers, invalidCount}
}

/** Each number costs one credit, however the message gets there. */
export const isReady = ({numbers, message, shouldText, shouldCall}: Draft, credits: number) =>
  numbers.length > 0 &&
  numbers.length <= credits &&
  message.trim() !== '' &&
  message.length <= Glob.get('maxTextMessageCharacters') &&
  (shouldText || shouldCall)

/** The style of the counter, which warns as a message nears the greatest length. */
export function lengthStyle({length}: string) {
  const longest = Glob.get('maxTextMessageCharacters')
  if (length > longest) return {color: Glob.get('dangerRed'), fontWeight: 'bold'} as const
  return length < longest - 20 ? ({color: '#666'} as const) : ({color: '#ebcd34', fontWeight: 'bold'} as const)
}
