import {openURL} from '#/core/openURL'
import {numberToDial} from '#/core/text'
import {showAlert} from '#/device/alert'

export type ButtonOptions = {
  phoneNumber?: string
  emailAddress?: string
  smsRecipient?: string
  smsContent?: string
}

const showError = (message?: string) => showAlert('Oops! 😕', message)

async function composeSMS({smsRecipient = '', smsContent = ''}: ButtonOptions) {
  const {isAvailableAsync, sendSMSAsync} = await import('expo-sms')
  if (!(await isAvailableAsync())) return showAlert('Sorry! SMS is not available on this device.')
  await sendSMSAsync(
    smsRecipient.split(',').map(number => number.trim()),
    smsContent,
  )
}

/** Default action for each type of button. An "sms" button without a recipient has no action. */
export const buttonActions: Record<
  string,
  (options: ButtonOptions, errorMessage?: string) => (() => void) | undefined
> = {
  call:
    ({phoneNumber}, errorMessage) =>
    () => {
      phoneNumber ? openURL(`tel:${numberToDial(phoneNumber)}`) : showError(errorMessage)
    },
  email:
    ({emailAddress}, errorMessage) =>
    () => {
      emailAddress ? openURL(`mailto:${emailAddress}`) : showError(errorMessage)
    },
  sms: options => (options.smsRecipient ? () => void composeSMS(options).catch(() => {}) : undefined),
}

export const buttonIconIDs: Record<string, string | undefined> = {call: 'call', email: 'email', sms: 'sms'}
