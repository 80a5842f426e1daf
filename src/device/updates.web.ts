import {leaveWithoutPrompt} from './beforeUnload.web'

/** Web pages need no update check, since the server always sends the latest version. */
export async function checkForUpdateAsync() {
  return {isAvailable: false}
}

export async function fetchUpdateAsync() {}

export async function reloadAsync() {
  leaveWithoutPrompt(() => location.reload())
}

/**
 * Reloads the page if a newer version has been published. The server no longer has the files of this version then, so
 * screens whose code hasn't been loaded yet couldn't open.
 */
export async function reloadIfReplaced() {
  const publishedPage = await fetch('/', {cache: 'no-cache'}).then(
    reply => (reply.ok ? reply.text() : null),
    () => null,
  )
  // The file names are different in each version.
  const ownFiles = [...document.querySelectorAll('script[defer]')].map(script => script.getAttribute('src') ?? '')
  if (publishedPage === null || ownFiles.every(name => publishedPage.includes(name))) return
  location.reload()
  // Never resolves, so that the caller doesn't continue until the page has reloaded.
  await new Promise(() => {})
}
