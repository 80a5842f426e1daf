/**
 * Whether the value is a valid key in a database path. Anybody can put up a QR code, and a value like "../users" must
 * not lead to another path.
 */
const isDatabaseKey = (value: unknown): value is string => typeof value === 'string' && /^[^/.#$[\]]+$/.test(value)

function parseRecord(text: string): Record<string, unknown> | null {
  try {
    return JSON.parse(text)
  } catch {
    return null
  }
}

/**
 * The screen that a scanned code refers to, or null for any other code. The code contains either JSON or a link like
 * "exp://example.org/--/screen?type=events&navName=abc".
 */
export function screenInCode(text: string) {
  const screen = text.startsWith('{"type":')
    ? parseRecord(text)
    : text.includes('--/screen?')
      ? Object.fromEntries(new URLSearchParams(text.slice(text.indexOf('?') + 1).replace(/#.*$/, '')))
      : null
  const {type, navName} = screen ?? {}
  return isDatabaseKey(type) && isDatabaseKey(navName) ? {type, navName} : null
}

/** The room that a scanned code refers to, or null for any other code. */
export function roomInCode(text: string) {
  const room = text.startsWith('{"room":') ? parseRecord(text)?.room : null
  return typeof room === 'number' || (typeof room === 'string' && room) ? String(room) : null
}
