/** Does a thing once for all who want it at the same time, by its name. Nothing is kept once it has ended. */
export function sharing<Result>() {
  const underWay = new Map<string, Promise<Result>>()
  return (name: string, begin: () => Promise<Result>) => {
    const result = underWay.get(name) ?? begin().finally(() => underWay.delete(name))
    underWay.set(name, result)
    return result
  }
}
