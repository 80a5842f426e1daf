import {leaveUnasked} from './leaving.web'

/** A page is always as new as its server. */
export async function checkForUpdateAsync() {
  return {isAvailable: false}
}

export async function fetchUpdateAsync() {}

export async function reloadAsync() {
  leaveUnasked(() => location.reload())
}

/** Once a newer version is published, screens of this one can't be fetched any more: then the page starts anew with it. */
export async function leaveReplacedProgram() {
  const published = await fetch('/', {cache: 'no-cache'}).then(
    reply => (reply.ok ? reply.text() : null),
    () => null,
  )
  // The names of its files tell versions apart.
  const own = [...document.querySelectorAll('script[defer]')].map(script => script.getAttribute('src') ?? '')
  if (published === null || own.every(name => published.includes(name))) return
  location.reload()
  await new Promise(() => {})
}
