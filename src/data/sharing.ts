/**
 * Runs an operation once for all callers that start it under the same name at the same time. Its result isn't cached.
 */
export function sharing<Result>() {
  const underWay = new Map<string, Promise<Result>>()
  return (name: string, begin: () => Promise<Result>) => {
    const result = underWay.get(name) ?? begin().finally(() => underWay.delete(name))
    underWay.set(name, result)
    return result
  }
}
