import {Linking} from 'react-native'
import {showAlert} from '#/device/alert'

export type ButtonOptions = {
  phoneNumber?: string
  emailAddress?: string
  smsRecipient?: string
  smsContent?: string
}

const explainMissing = (message?: string) => showAlert('Oops! 😕', message)
const open = (address: string) => void Linking.openURL(address).catch(() => {})

async function composeSMS({smsRecipient = '', smsContent = ''}: ButtonOptions) {
  const {isAvailableAsync, sendSMSAsync} = await import('expo-sms')
  if (!(await isAvailableAsync())) return showAlert('Sorry! SMS is not available on this device.')
  await sendSMSAsync(
    smsRecipient.split(',').map(number => number.trim()),
    smsContent,
  )
}

/** What a button of each type does by itself. */
export const buttonActions: Record<string, (options: ButtonOptions, missing?: string) => (() => void) | undefined> = {
  call:
    ({phoneNumber}, missing) =>
    () => {
      phoneNumber ? open(`tel:${phoneNumber.replace(/\D/g, '')}`) : explainMissing(missing)
    },
  email:
    ({emailAddress}, missing) =>
    () => {
      emailAddress ? open(`mailto:${emailAddress}`) : explainMissing(missing)
    },
  sms: options => (options.smsRecipient ? () => void composeSMS(options).catch(() => {}) : undefined),
}

export const buttonIcons: Record<string, string | undefined> = {call: 'call', email: 'email', sms: 'sms'}
