/**
 * Parses JSON that was stored on the device. Returns undefined if it is missing, unreadable or invalid: an earlier
 * version of the program may have used another format.
 */
export function parseStored<Value>(text: string | null | undefined, isValid: (value: Value) => unknown) {
  try {
    const value: Value = JSON.parse(text ?? '')
    return isValid(value) ? value : undefined
  } catch {
    return undefined
  }
}
