/**
 * Returns a function that runs an operation under a name. While the operation is running, another call with the same
 * name doesn't start it again, but returns the same promise. Results aren't cached.
 */
export function dedupeInFlight<Result>() {
  const inFlight = new Map<string, Promise<Result>>()
  return (name: string, begin: () => Promise<Result>) => {
    const result = inFlight.get(name) ?? begin().finally(() => inFlight.delete(name))
    inFlight.set(name, result)
    return result
  }
}
