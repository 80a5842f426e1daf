import {openURL} from '#/core/openURL'
import {dialled} from '#/core/text'
import {showAlert} from '#/device/alert'

export type ButtonOptions = {
  phoneNumber?: string
  emailAddress?: string
  smsRecipient?: string
  smsContent?: string
}

const explainMissing = (message?: string) => showAlert('Oops! 😕', message)

async function composeSMS({smsRecipient = '', smsContent = ''}: ButtonOptions) {
  const {isAvailableAsync, sendSMSAsync} = await import('expo-sms')
  if (!(await isAvailableAsync())) return showAlert('Sorry! SMS is not available on this device.')
  await sendSMSAsync(
    smsRecipient.split(',').map(number => number.trim()),
    smsContent,
  )
}

/** Default action for each type of button. */
export const buttonActions: Record<string, (options: ButtonOptions, missing?: string) => (() => void) | undefined> = {
  call:
    ({phoneNumber}, missing) =>
    () => {
      phoneNumber ? openURL(`tel:${dialled(phoneNumber)}`) : explainMissing(missing)
    },
  email:
    ({emailAddress}, missing) =>
    () => {
      emailAddress ? openURL(`mailto:${emailAddress}`) : explainMissing(missing)
    },
  sms: options => (options.smsRecipient ? () => void composeSMS(options).catch(() => {}) : undefined),
}

export const buttonIcons: Record<string, string | undefined> = {call: 'call', email: 'email', sms: 'sms'}
