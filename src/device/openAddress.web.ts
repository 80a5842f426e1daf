import {showAlert} from './alert'
import {placeOf} from './examplePages'
import {leaveUnasked} from './leaving.web'

/** Opens a web page in a new tab. When the tap is too long ago the browser refuses, and a dialog asks for another. */
export function openAddress(address: string) {
  if (!/^https?:/i.test(address)) {
    leaveUnasked(() => {
      location.href = address
    })
    return
  }
  if (!URL.canParse(address)) return
  const tab = window.open(placeOf(address), '_blank')
  // The new page must not control this one.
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
