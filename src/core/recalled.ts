/**
 * What the device keeps as JSON. An earlier version of the program may have written it in another form: what can't be read,
 * or isn't whole, counts as missing.
 */
export function recalled<Value>(text: string | null | undefined, isWhole: (value: Value) => unknown) {
  try {
    const value: Value = JSON.parse(text ?? '')
    return isWhole(value) ? value : undefined
  } catch {
    return undefined
  }
}
