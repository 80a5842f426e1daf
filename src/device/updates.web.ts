import {leaveWithoutPrompt} from './beforeUnload.web'

/** Finds no update to install: browsers get the latest version whenever they load the page. */
export async function checkForUpdateAsync() {
  return {isAvailable: false}
}

export async function fetchUpdateAsync() {}

export async function reloadAsync() {
  leaveWithoutPrompt(() => location.reload())
}

/**
 * Reloads the page if a newer version has been published. Publishing removes the old version's files from the server.
 * So the old page can't open screens whose code it hasn't loaded yet.
 */
export async function reloadIfNewVersionPublished() {
  const publishedPage = await fetch('/', {cache: 'no-cache'}).then(
    reply => (reply.ok ? reply.text() : null),
    () => null,
  )
  // The file names are different in each version.
  const ownFiles = [...document.querySelectorAll('script[defer]')].map(script => script.getAttribute('src') ?? '')
  if (publishedPage === null || ownFiles.every(name => publishedPage.includes(name))) return
  location.reload()
  // Gives the page time to reload. The caller continues only if the user cancels the reload to keep unsaved work.
  await new Promise(resolve => setTimeout(resolve, 5000))
}
