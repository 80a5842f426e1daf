/**
 * Names from a scanned code become parts of database paths, so they must not contain characters with a meaning there.
 */
const isName = (value: unknown): value is string => typeof value === 'string' && /^[^/.#$[\]]+$/.test(value)

function recordIn(text: string): Record<string, unknown> | null {
  try {
    return JSON.parse(text)
  } catch {
    return null
  }
}

/** The screen that a posted code names, or null for any other code. */
export function screenInCode(text: string) {
  const named = text.startsWith('{"type":')
    ? recordIn(text)
    : text.includes('--/screen?')
      ? Object.fromEntries(new URLSearchParams(text.slice(text.indexOf('?') + 1).replace(/#.*$/, '')))
      : null
  const {type, navName} = named ?? {}
  return isName(type) && isName(navName) ? {type, navName} : null
}

/** The room that a posted code names, or null for any other code. */
export function roomInCode(text: string) {
  const room = text.startsWith('{"room":') ? recordIn(text)?.room : null
  return typeof room === 'number' || (typeof room === 'string' && room) ? String(room) : null
}
