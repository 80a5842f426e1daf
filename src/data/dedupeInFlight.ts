/**
 * Runs an operation once for all callers that start it under the same name at the same time. Its result isn't cached.
 */
export function dedupeInFlight<Result>() {
  const inFlight = new Map<string, Promise<Result>>()
  return (name: string, begin: () => Promise<Result>) => {
    const result = inFlight.get(name) ?? begin().finally(() => inFlight.delete(name))
    inFlight.set(name, result)
    return result
  }
}
