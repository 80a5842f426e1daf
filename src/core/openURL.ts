import {openAddress} from '#/device/openAddress'

const known = /^(https?|mailto|tel|sms):/i

/** Addresses come from people's texts: only the kinds that a browser, mail or phone app takes are opened. */
export function openURL(address: string) {
  if (known.test(address.trim())) openAddress(address.trim())
}
