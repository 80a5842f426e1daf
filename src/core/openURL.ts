import {openAddress, openAddressWhenKnown} from '#/device/openAddress'

const known = /^(https?|mailto|tel|sms):/i

/** Addresses come from people's texts: only the kinds that a browser, mail or phone app takes are opened. */
export function openURL(address: string) {
  if (known.test(address.trim())) openAddress(address.trim())
}

/** Call it in the tap itself, with the request for the address. Rejects as the request does, and then opens nothing. */
export const openURLWhenKnown = (coming: Promise<string>) =>
  openAddressWhenKnown(
    coming.then(address => {
      if (!/^https?:/i.test(address)) throw new Error(`No page to open: ${address}`)
      return address
    }),
  )
