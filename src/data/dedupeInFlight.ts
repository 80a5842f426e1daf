/**
 * Returns a function that runs an operation. If it is called again with the same name before that has ended, it doesn't
 * start another one, but returns the same promise. Results aren't cached.
 */
export function dedupeInFlight<Result>() {
  const inFlight = new Map<string, Promise<Result>>()
  return (name: string, begin: () => Promise<Result>) => {
    const result = inFlight.get(name) ?? begin().finally(() => inFlight.delete(name))
    inFlight.set(name, result)
    return result
  }
}
