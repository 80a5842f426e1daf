import {showAlert} from './alert'
import {leaveWithoutPrompt} from './beforeUnload.web'
import {reachableURL} from './exampleURL'

/**
 * Opens a web page in a new tab. Browsers refuse that if the last tap was too long ago: then a dialog asks for another.
 */
export function openExternalURL(url: string) {
  if (!/^https?:/i.test(url)) {
    leaveWithoutPrompt(() => {
      location.href = url
    })
    return
  }
  if (!URL.canParse(url)) return
  const tab = window.open(reachableURL(url), '_blank')
  // The new page must not control this one.
  if (tab) tab.opener = null
  else {
    showAlert('Your page is ready', new URL(url).hostname, [
      {text: 'Not Now', style: 'cancel'},
      {text: 'Open', onPress: () => openExternalURL(url)},
    ])
  }
}

/**
 * Opens an empty tab at once, since browsers allow that only during a tap, and loads the page when its URL is known.
 */
export async function openExternalURLWhenKnown(request: Promise<string>) {
  const tab = window.open('', '_blank')
  if (!tab) return openExternalURL(await request)
  tab.opener = null
  tab.document.title = 'One moment…'
  try {
    tab.location.replace(await request)
  } catch (error) {
    tab.close()
    throw error
  }
}
