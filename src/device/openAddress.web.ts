import {showAlert} from './alert'
import {leaveUnasked} from './leaving.web'

/** A web page gets a tab of its own. Where the browser has forgotten the tap that asked for it, one more is needed. */
export function openAddress(address: string) {
  if (!/^https?:/i.test(address)) {
    leaveUnasked(() => {
      location.href = address
    })
    return
  }
  if (!URL.canParse(address)) return
  const tab = window.open(address, '_blank')
  // The page must have no hold on this one.
  if (tab) tab.opener = null
  else {
    showAlert('Your page is ready', new URL(address).hostname, [
      {text: 'Not Now', style: 'cancel'},
      {text: 'Open', onPress: () => openAddress(address)},
    ])
  }
}

/** A browser opens a tab only together with a tap: so it opens empty, and gets its page when the address has come. */
export async function openAddressWhenKnown(coming: Promise<string>) {
  const tab = window.open('', '_blank')
  if (!tab) return openAddress(await coming)
  tab.opener = null
  tab.document.title = 'One moment…'
  try {
    tab.location.replace(await coming)
  } catch (error) {
    tab.close()
    throw error
  }
}
