import {leaveWithoutPrompt} from './beforeUnload.web'

/** Web pages need no update check, since the server always sends the latest version. */
export async function checkForUpdateAsync() {
  return {isAvailable: false}
}

export async function fetchUpdateAsync() {}

export async function reloadAsync() {
  leaveWithoutPrompt(() => location.reload())
}

/** Reloads the page if a newer version was published, since the code of this version's screens can't be loaded then. */
export async function reloadIfReplaced() {
  const published = await fetch('/', {cache: 'no-cache'}).then(
    reply => (reply.ok ? reply.text() : null),
    () => null,
  )
  // Each version has other file names.
  const own = [...document.querySelectorAll('script[defer]')].map(script => script.getAttribute('src') ?? '')
  if (published === null || own.every(name => published.includes(name))) return
  location.reload()
  await new Promise(() => {})
}
