import {showAlert} from './alert'
import {leaveWithoutPrompt} from './beforeUnload.web'
import {resolveExampleURL} from './exampleURL'

/**
 * Opens a web page in a new tab, and other links in the program that handles them. Browsers refuse to open a tab if the
 * last tap was too long ago: then a dialog asks for another tap.
 */
export function openExternalURL(url: string) {
  if (!/^https?:/i.test(url)) {
    leaveWithoutPrompt(() => {
      location.href = url
    })
    return
  }
  if (!URL.canParse(url)) return
  // With the local backend, links to example.org open a placeholder page.
  const tab = window.open(resolveExampleURL(url), '_blank')
  // Keeps the new page from controlling this one.
  if (tab) tab.opener = null
  else {
    showAlert('Your page is ready', new URL(url).hostname, [
      {text: 'Not Now', style: 'cancel'},
      {text: 'Open', onPress: () => openExternalURL(url)},
    ])
  }
}

/**
 * Opens an empty tab at once, since browsers allow that only during a tap. Loads the page there when its URL is known.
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
